#pragma once

#include "engine/core/Component.h"

/// Raises events when its object is activated or deactivated. Layouts can bind methods to them.
class ActiveTrigger : public Component {
public:
    Event<> onEnable;
    Event<> onDisable;

protected:
    void OnEnabled() override { onEnable(); }
    void OnDisabled() override { onDisable(); }
};
