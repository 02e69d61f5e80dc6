#include "ui/widgets/motion/Hop.h"

#include "engine/animation/Tween.h"

void Hop(const Component* changed) {
    if (!changed || !changed->IsActiveAndEnabled()) return;
    // One that still hops begins anew from its own size.
    Tween::FinishAll(changed->GetTransform());
    Tween::PunchScale(changed->GetTransform(), {0.12f, 0.12f}, 0.2f, 1, 0).Unscaled();
}
