/*
 * Plays a short pop-up animation on a label. SetText restarts the timer and enables the component;
 * OnFrame then takes opacity and scale from the same curve, and disables the component again when
 * the time is up.
 */
#include "ui/widgets/texts/BalloonTextController.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"

REFLECT(BalloonTextController, Component) {}

void BalloonTextController::OnCreated() {
    msg = GetComponent<Label>();
    canvasGroup = CommonExtensions::GetOrAddComponent<CanvasGroup>(this);
    msg->SetText("");
    // Rounds the curve at its second and third key.
    animationCurve.Smooth(1, 0.5f);
    animationCurve.Smooth(2, 0.5f);
    SetEnabled(false);
}

void BalloonTextController::SetText(const std::string& text) {
    msg->SetText(text);
    lifeTime = MaxLifeTime;
    SetEnabled(true);
}

void BalloonTextController::OnFrame() {
    lifeTime -= Clock::UnscaledDelta();
    // With 1.5 of the 2 seconds left, this is 0.25, just past the curve's key at 0.2.
    const float share = (MaxLifeTime - lifeTime) / MaxLifeTime;
    const float value = animationCurve.At(share);
    canvasGroup->SetAlpha(value);
    GetTransform()->SetLocalScale({value, value});
    if (share >= 1) SetEnabled(false);
}
