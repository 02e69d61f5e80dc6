#pragma once

#include "engine/core/Component.h"

class Tooltip;
struct TooltipTarget;

/// Shows in a battle what the effect under the finger does.
class TooltipSystem : public Component {
protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnTarget(const TooltipTarget& target);

    Ref<Tooltip> tooltip;
    int nameSize = 20;
};
