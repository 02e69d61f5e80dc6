/*
 * Turns the hit of a clip into a short freeze, a white flash and a camera shake. Strike takes the
 * fighters and the outcome from the SkillEffect on the same object, so these must be set before
 * the clip reaches the hit. Delayed calls end the freeze and the flash, while CameraShake ends by
 * itself.
 */
#include "battle/presentation/effects/Impact.h"

#include "app/util/CommonExtensions.h"
#include "battle/presentation/FighterEffect.h"
#include "battle/presentation/effects/CameraShake.h"
#include "battle/presentation/effects/SkillEffect.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/SkeletonRenderer.h"

REFLECT(Impact, Component) {
    METHODS(Strike);
}

/// The figure owns the delayed call, because the effect may be destroyed before `seconds` have passed.
static void FreezeFor(SkeletonRenderer& figure, double seconds) {
    figure.SetFrozen(true);
    Later::Call(seconds, {&figure, [&figure] { figure.SetFrozen(false); }});
}

static void Flash(SkeletonRenderer& figure) {
    figure.SetWhiteness(0.9f);
    Later::Call(Frames(2), {&figure, [&figure] { figure.SetWhiteness(0); }});
}

// Returns null without a fighter or a skeleton; Strike then skips this figure but still handles
// the others.
static SkeletonRenderer* FindFigure(FighterEffect* fighter) {
    return fighter ? fighter->GetComponentInChildren<SkeletonRenderer>() : nullptr;
}

void Impact::Strike(float shake) {
    const auto* effect = GetComponent<SkillEffect>();
    if (!effect || effect->isMissed) return;
    const double seconds = effect->isCritical ? 0.1 : 0.06;
    if (SkeletonRenderer* attacker = FindFigure(effect->attacker)) FreezeFor(*attacker, seconds);
    for (const auto& defender : effect->defenders) {
        SkeletonRenderer* target = FindFigure(defender);
        if (!target) continue;
        FreezeFor(*target, seconds);
        Flash(*target);
    }
    const SceneCamera* camera = SceneCamera::GetMain();
    if (!camera) return;
    auto* cameraShake = CommonExtensions::GetOrAddComponent<CameraShake>(camera);
    // With a shake of 0.1, a critical hit shakes by 0.15 units.
    cameraShake->Shake(effect->isCritical ? shake * 1.5f : shake);
}
