/*
 * Copies the enabled state of one component to others, or its opposite, in each frame; without a
 * source, the targets keep their state.
 */
#include "ui/widgets/triggers/FollowEnable.h"

#include "engine/core/Reflect.h"

REFLECT(FollowEnable, Component) {
    OPTIONAL(source, targets);
    FIELDS(reverse);
}

void FollowEnable::OnFrame() {
    if (!source) return;
    for (const auto& target : targets) {
        if (target) target->SetEnabled(source->IsEnabled() != reverse);
    }
}
