/*
 * Late in each frame, the base class goes through the targets, and its subclasses decide what is
 * copied: the world position, the local position or the local scale. CopyTo uses the source
 * without a check, because OnLateFrame calls it only if there is one.
 */
#include "ui/widgets/triggers/FollowTransform.h"

#include "engine/core/Reflect.h"
#include "engine/core/Transform.h"

REFLECT(FollowTransform, Component) {
    OPTIONAL(source, targets);
}
REFLECT(FollowPosition, FollowTransform) {}
REFLECT(FollowPositionLocal, FollowTransform) {}
REFLECT(FollowScale, FollowTransform) {}

void FollowTransform::OnLateFrame() {
    if (!source) return;
    for (const auto& target : targets) {
        if (target) CopyTo(*target);
    }
}

void FollowPosition::CopyTo(Transform& target) const {
    target.SetPosition(source->GetPosition());
}
void FollowPositionLocal::CopyTo(Transform& target) const {
    target.SetLocalPosition(source->GetLocalPosition());
}
void FollowScale::CopyTo(Transform& target) const {
    target.SetLocalScale(source->GetLocalScale());
}
