#include "ui/widgets/motion/Hop.h"

#include "engine/animation/Tween.h"

void Hop(const Component* changed) {
    if (!changed || !changed->IsActiveAndEnabled()) return;
    // If it's still bouncing, the new bounce must start from its normal size.
    Tween::FinishAll(changed->GetTransform());
    Tween::PunchScale(changed->GetTransform(), {0.12f, 0.12f}, 0.2f, 1, 0).Unscaled();
}
