#pragma once

#include "engine/core/Component.h"

/// Tells when its object is switched on and off, for what a layout binds to that.
class ActiveTrigger : public Component {
public:
    Event<> onEnable;
    Event<> onDisable;

protected:
    void OnEnabled() override { onEnable(); }
    void OnDisabled() override { onDisable(); }
};
