/*
 * Plays a flash on battle events and leaves the root layer visible afterwards. Flash shows the
 * layer and brings in the trigger image, then a delayed call runs EndFlash, which takes the image
 * out and finally switches off the dimming. The SetPvEProcess listener hides the layer again.
 */
#include "battle/hud/rush/BloodmoonCurveHandle.h"

#include "app/util/CommonUtil.h"
#include "battle/flow/BattleEventBus.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "ui/widgets/motion/CommonUIEffect.h"

REFLECT(BloodmoonCurveHandle, Component) {
    FIELDS(rootLayer, tipLayer, dimImage, triggerImage);
    METHODS(ShowTip);
}

void BloodmoonCurveHandle::OnCreated() {
    using namespace BattleEventId;
    rootLayer->SetActive(false);
    BattleEventBus::AddListener(OnBeginOverdueGameRush, this, &BloodmoonCurveHandle::BeginRush);
    BattleEventBus::AddListener(OnTriggerOverdueGameRush, this, &BloodmoonCurveHandle::TriggerRush);
    // The blood moon ends when the stage's next scene begins.
    BattleEventBus::AddListener(SetPvEProcess, this, [this] { rootLayer->SetActive(false); });
}

/// Servers repeat this event in every round.
void BloodmoonCurveHandle::BeginRush() {
    // The visible layer marks that a flash has been shown, so repeats change nothing until the
    // layer is hidden.
    if (!rootLayer->IsActive()) Flash(true);
}
void BloodmoonCurveHandle::TriggerRush() {
    Flash(false);
}

void BloodmoonCurveHandle::Flash(bool isDimmed) {
    rootLayer->SetActive(true);
    tipLayer->SetActive(false);
    dimImage->SetEnabled(isDimmed);
    const auto endSoon = [this] {
        constexpr double seconds = 0.1;
        Later::Call(seconds, {this, &BloodmoonCurveHandle::EndFlash});
    };
    triggerImage->TransitionIn({this, endSoon});
}

void BloodmoonCurveHandle::EndFlash() {
    triggerImage->TransitionOut({this, [this] { dimImage->SetEnabled(false); }});
}

void BloodmoonCurveHandle::ShowTip() {
    tipLayer->SetActive(true);
}

void BloodmoonCurveHandle::OnFrame() {
    // Checked in each frame, so a touch that begins anywhere closes the tip.
    if (tipLayer->IsActive() && CommonUtil::IsTouchBegan()) tipLayer->SetActive(false);
}
