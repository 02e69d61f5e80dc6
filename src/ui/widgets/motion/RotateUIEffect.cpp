/*
 * Jumps to the start angle and tweens to the end angle. A new call replaces a turn that is still
 * running.
 */
#include "ui/widgets/motion/RotateUIEffect.h"

#include "app/util/LayoutUtil.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(RotateUIEffect, Component) {}

void RotateUIEffect::RotateOnce(float from, float to, float seconds) {
    turn.Stop();
    LayoutUtil::SetPivotKeepPosition(*GetRectTransform(), {0.5f, 0.5f});
    GetTransform()->SetLocalRotation(from);
    turn = Tween::RotateTo(this, to, seconds);
    // Without a duration, the end angle shows at once.
    if (seconds <= 0) turn.Finish();
}
