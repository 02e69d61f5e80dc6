/*
 * Plays skills and buffs on a fighter's object. For a skill, SpawnSkill reserves one SkillEffect
 * per hit, fills in its targets and outcome, and connects its events; PlaySkill then starts the
 * effects one after the other. From there on, the effects drive everything: their events are
 * passed on to this component's own callbacks, and attack, flight and hit sounds are played along
 * with them. Buffs are left to BuffEffect.
 */
#include "battle/presentation/FighterEffect.h"

#include "battle/presentation/IAnimationState.h"
#include "battle/presentation/effects/BuffEffect.h"
#include "battle/presentation/effects/SkillEffect.h"
#include "battle/presentation/effects/SoundFx.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"

REFLECT(FighterEffect, Component) {}

namespace {

/// Replaces the animations of figures that have none.
class DummyAnimationState final : public IAnimationState {
public:
    void SetAnimation(int, const std::string&, bool, float) override {}
    bool HasAnimation(const std::string&) const override { return false; }
};

} // namespace

IAnimationState& FighterEffect::GetAnimationState() const {
    // All figures without animations share this object, which is possible because it has no state.
    // Callers therefore get a valid reference in either case.
    static DummyAnimationState none;
    auto* found = GetComponentInChildren<IAnimationState>(true);
    return found ? *found : none;
}

void FighterEffect::PlaySkill(const Skill& skill) {
    const std::vector<SkillEffect*> effects = SpawnSkill(skill);
    for (std::size_t i = 0; i < effects.size(); ++i) {
        SkillEffect* effect = effects[i];
        // The name is copied into the callback because later hits start after this method has
        // returned, when `skill` may be gone.
        const std::string animation = skill.attackAnimation;
        const Callback<> play(effect, [effect, animation] { effect->Play(animation); });
        if (i == 0) {
            play();
        } else {
            // The delay grows with the index: of three hits, the second starts after one interval
            // and the third after two.
            Later::Call(SecondsBetweenHits * static_cast<double>(i), play);
        }
    }
}

std::vector<SkillEffect*> FighterEffect::SpawnSkill(const Skill& skill) {
    const std::size_t hits = skill.hits.size();
    std::vector<SkillEffect*> effects = VfxEffect::Reserve<SkillEffect>(*GetObject(), skill.id, hits);
    // Fewer effects than hits means that the skill has no effect of its own, so the default one is
    // reserved for all hits instead.
    const bool isUnknown = effects.size() < hits;
    if (isUnknown) effects = VfxEffect::Reserve<SkillEffect>(*GetObject(), "default", hits);
    for (std::size_t i = 0; i < effects.size(); ++i) {
        SkillEffect& effect = *effects[i];
        effect.attacker = this;
        effect.isFirst = i == 0;
        effect.defenders = skill.targets;
        if (hits > 1 && !skill.targets.empty()) { // each hit has one target
            // With three hits and two targets, the hits go to targets 0, 1 and again 0. A single
            // hit keeps the whole list, so it can strike several targets at once.
            const std::size_t target = i < skill.targets.size() ? i : 0;
            effect.defenders = {skill.targets[target]};
        }
        effect.loopCount = skill.loops;
        effect.isMissed = skill.hits[i].isMissed;
        effect.isCritical = skill.hits[i].isCritical;
        // The events are connected before PlaySkill starts the effect, so that none is missed.
        ForwardEvents(effect);
    }
    return effects;
}

// Each listener here calls this component's callback first and plays or stops sounds afterwards.
// The sound keys are made from the name of the effect's object, not from the skill's id.
void FighterEffect::ForwardEvents(SkillEffect& effect) {
    effect.onStart.Set(this, [this](SkillEffect& one) { onSkillStart(one); });
    effect.onStartLoop.Set(this, [this](SkillEffect& one) { onSkillStartLoop(one); });
    effect.onAttack.Set(this, [this](SkillEffect& one, const std::string& animation) {
        onSkillAttack(one, animation);
        // Only the first hit has an attack sound. More would leave no free channels for the sounds
        // of the hits.
        if (one.isFirst)
            SkillSoundFx::Instance()->PlayOneShot(SkillSoundFx::KeyAttack(one.GetObject()->name));
    });
    effect.onThrow.Set(this, [this](SkillEffect& one, float seconds) {
        onSkillThrow(one, seconds);
        SkillSoundFx::Instance()->PlayOneShot(SkillSoundFx::KeyFly(one.GetObject()->name));
    });
    effect.onHit.Set(this, [this](SkillEffect& one, const std::string& animation) {
        onSkillHit(one, animation);
        // The flight sound ends even if the hit misses, but only a real hit has a sound of its
        // own.
        SkillSoundFx::Instance()->Stop(SkillSoundFx::KeyFly(one.GetObject()->name));
        if (!one.isMissed) SkillSoundFx::Instance()->PlayOneShot(SkillSoundFx::KeyHit(one.GetObject()->name));
    });
    effect.onEndLoop.Set(this, [this](SkillEffect& one) { onSkillEndLoop(one); });
    effect.onBack.Set(this, [this](SkillEffect& one) { onSkillBack(one); });
    effect.onEnd.Set(this, [this](SkillEffect& one) { onSkillEnd(one); });
}

void FighterEffect::PlayBuff(const std::string& id, Callback<BuffEffect*> onStart) {
    // The callback runs before this method returns, and receives whatever BuffEffect::PlayBuff
    // returned.
    onStart(BuffEffect::PlayBuff(*GetObject(), id));
}

void FighterEffect::HideBuff(const std::string& id) {
    BuffEffect::HideBuff(*GetObject(), id);
}
