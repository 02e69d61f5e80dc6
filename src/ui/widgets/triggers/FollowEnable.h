#pragma once

#include "engine/core/Component.h"

#include <vector>

/// Switches components on and off together with another one, or the other way round.
class FollowEnable : public Component {
public:
    Ref<Component> source;
    std::vector<Ref<Component>> targets;
    bool reverse = false;

protected:
    void OnFrame() override;
};
