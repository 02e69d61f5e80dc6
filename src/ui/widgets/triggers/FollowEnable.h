#pragma once

#include "engine/core/Component.h"

#include <vector>

/// Enables components while `source` is enabled, or with `reverse`, while it is disabled.
class FollowEnable : public Component {
public:
    Ref<Component> source;
    std::vector<Ref<Component>> targets;
    bool reverse = false;

protected:
    void OnFrame() override;
};
