/*
 * Plays status effects on a fighter with reserved, reusable effect objects. PlayBuff reserves one,
 * moves its overhead part to the fighter's bar height and calls Play, which starts the clip, the
 * sound and onStart. The clip's end arrives in OnClipEnded, which raises onEnd before it decides
 * whether the effect restarts, is deactivated or stays as it is.
 */
#include "battle/presentation/effects/BuffEffect.h"

#include "battle/presentation/FighterEffect.h"
#include "battle/presentation/effects/SoundFx.h"
#include "engine/core/Reflect.h"

REFLECT(BuffEffect, VfxEffect) {
    FIELDS(looping);
}

BuffEffect* BuffEffect::PlayBuff(SceneObject& fighter, const std::string& id) {
    const std::vector<BuffEffect*> reserved = Reserve<BuffEffect>(fighter, id, 1);
    if (reserved.empty()) return nullptr;
    BuffEffect* effect = reserved.front();
    const auto* fighterEffect = fighter.GetComponent<FighterEffect>();
    // The mark "@scaleX" makes it look the same on both sides of the field.
    const SceneObject* overhead = effect->GetObject()->Find("overhead @scaleX");
    if (fighterEffect && overhead) overhead->GetTransform()->SetLocalPosition({0, fighterEffect->barHeight});
    effect->Play();
    return effect;
}

// Inactive effects are searched too, and there's no early exit, because a fighter can have several
// effects with the same id.
void BuffEffect::HideBuff(SceneObject& fighter, const std::string& id) {
    for (BuffEffect* effect : fighter.GetComponentsInChildren<BuffEffect>(true))
        if (effect->GetObject()->name == id) effect->GetObject()->SetActive(false);
}

void BuffEffect::Play() {
    PlayClip(0, {this, &BuffEffect::OnClipEnded});
    BuffSoundFx::Instance()->PlayOneShot(GetObject()->name);
    onStart(*this);
}

void BuffEffect::OnClipEnded() {
    onEnd(*this);
    if (!multipleEffect) return; // the object stays active, and playing the effect again restarts it
    // A listener of onEnd may have hidden the effect. Play would activate it again.
    if (!GetObject()->IsActive()) return;
    if (looping && GetObject()->IsActiveInTree()) {
        Play();
    } else {
        GetObject()->SetActive(false);
    }
}
