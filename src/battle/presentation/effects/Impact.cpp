#include "battle/presentation/effects/Impact.h"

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

/// The figure lets itself go, for the effect may be gone by then.
static void Hold(SkeletonRenderer& figure, double seconds) {
    figure.SetFrozen(true);
    Later::Call(seconds, {&figure, [&figure] { figure.SetFrozen(false); }});
}

static void Flash(SkeletonRenderer& figure) {
    figure.SetWhiteness(0.9f);
    Later::Call(Frames(2), {&figure, [&figure] { figure.SetWhiteness(0); }});
}

void Impact::Strike(float shake) {
    const auto* effect = GetComponent<SkillEffect>();
    if (!effect || effect->isMissed) return;
    const double seconds = effect->isCritical ? 0.1 : 0.06;
    const auto find = [](FighterEffect* fighter) {
        return fighter ? fighter->GetComponentInChildren<SkeletonRenderer>() : nullptr;
    };
    if (SkeletonRenderer* attacker = find(effect->attacker)) Hold(*attacker, seconds);
    for (const auto& defender : effect->defenders) {
        SkeletonRenderer* target = find(defender);
        if (!target) continue;
        Hold(*target, seconds);
        Flash(*target);
    }
    const SceneCamera* camera = SceneCamera::GetMain();
    if (!camera) return;
    auto* shaken = camera->GetComponent<CameraShake>();
    if (!shaken) shaken = camera->GetObject()->AddComponent<CameraShake>();
    shaken->Shake(effect->isCritical ? shake * 1.5f : shake);
}
