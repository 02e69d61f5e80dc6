/*
 * Moves the object's uniform scale towards a target that each state change picks, one step per
 * frame. Disabling skips the remaining steps and restores full size at once.
 */
#include "ui/widgets/motion/ButtonScaleFX.h"

#include "app/util/CommonExtensions.h"
#include "app/util/LayoutUtil.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/ui/PressEffect.h"

REFLECT(ButtonScaleFX, ButtonEventTrigger) {}

void ButtonScaleFX::OnCreated() {
    ButtonEventTrigger::OnCreated();
    // Two effects can't scale the same object.
    CommonExtensions::DisableComponent<PressEffect>(GetObject());
    if (RectTransform* rect = GetRectTransform()) LayoutUtil::SetPivotKeepPosition(*rect, {0.5f, 0.5f});
}

void ButtonScaleFX::OnStateChanged(State state) {
    const bool isPressed = state == State::Focusing;
    // Pressing takes 0.05 / 0.25 = 0.2 s, releasing 0.05 / 1 = 0.05 s.
    targetScale = isPressed ? 0.95f : 1;
    scaleSpeed = isPressed ? 0.25f : 1;
}

void ButtonScaleFX::OnFrame() {
    if (currentScale == targetScale) return;
    const float step = Clock::Delta() * scaleSpeed;
    // The clamp keeps a long frame from overshooting, so the scale lands on the target and the
    // comparison above ends the work.
    currentScale += std::clamp(targetScale - currentScale, -step, step);
    GetTransform()->SetLocalScale({currentScale, currentScale});
}

void ButtonScaleFX::OnDisabled() {
    ButtonEventTrigger::OnDisabled();
    if (currentScale == 1) return;
    currentScale = 1;
    GetTransform()->SetLocalScale({1, 1});
}
