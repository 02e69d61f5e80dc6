#include "engine/stage/BoneFollower.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(BoneFollower, Component) {
    OPTIONAL(figure);
    FIELDS(bone, followsRotation, lowest);
}

void BoneFollower::Follow() {
    SkeletonFigure* followed = figure ? figure.Get() : GetComponentInParents<SkeletonFigure>();
    const auto* component = dynamic_cast<const Component*>(followed);
    if (!component) return;
    const int number = followed->GetSkeleton().GetData()->FindBone(bone);
    if (number < 0) return;
    const Affine place =
        component->GetTransform()->GetWorldMatrix() * followed->GetSkeleton().GetBone(number);
    if (followsRotation) {
        GetTransform()->SetWorldMatrix(place);
    } else {
        GetTransform()->SetPosition({place.tx, place.ty});
    }
    const Vec2 local = GetTransform()->GetLocalPosition();
    if (local.y < lowest) GetTransform()->SetLocalPosition({local.x, lowest});
}
