#include "battle/presentation/effects/BuffEffect.h"

#include "battle/presentation/FighterEffect.h"
#include "battle/presentation/effects/SoundFx.h"
#include "engine/core/Reflect.h"

REFLECT(BuffEffect, VfxEffect) {
    FIELDS(looping);
}

BuffEffect* BuffEffect::PlayBuff(SceneObject& fighter, const std::string& id) {
    const std::vector<BuffEffect*> taken = Take<BuffEffect>(fighter, id, 1);
    if (taken.empty()) return nullptr;
    const auto* hub = fighter.GetComponent<FighterEffect>();
    const SceneObject* overhead = taken.front()->GetObject()->Find("overhead @scaleX");
    if (hub && overhead) overhead->GetTransform()->SetLocalPosition({0, hub->barHeight});
    taken.front()->Play();
    return taken.front();
}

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
    if (!multipleEffect || !GetObject()->IsActive()) return;
    if (looping && GetObject()->IsActiveInTree()) {
        Play();
    } else {
        GetObject()->SetActive(false);
    }
}
