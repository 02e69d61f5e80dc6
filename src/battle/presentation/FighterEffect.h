#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <string>
#include <vector>

class BuffEffect;
class IAnimationState;
class SkillEffect;

/// The hub of a fighter's effects, on its root object. It makes the effects of the fighter's skills and
/// buffs, with their sounds, and tells each moment of a skill to whoever acts it out.
class FighterEffect : public Component {
public:
    struct Skill {
        std::string id; ///< such as "beast_bite": see AttackAnimationNames
        std::vector<Ref<FighterEffect>> targets = {};
        int hits = 1;                     ///< One effect each, a quarter of a second apart.
        int loops = 1;                    ///< of the part of the clip that can be repeated
        bool isMissed = false;            ///< Nothing is to be seen at the targets.
        std::string attackAnimation = {}; ///< in place of what the effect asks for
    };
    /// An unknown one plays "default". When not even that can be had, no moment is ever told.
    void PlaySkill(const Skill& skill);

    // The moments, each with the effect that tells it and the animation that it asks for.
    Event<SkillEffect&> onSkillStart;
    Event<SkillEffect&> onSkillStartLoop;
    Event<SkillEffect&, const std::string&> onSkillAttack; ///< The attacker strikes.
    Event<SkillEffect&, float> onSkillThrow;               ///< Something flies for so many seconds.
    Event<SkillEffect&, const std::string&> onSkillHit;
    Event<SkillEffect&> onSkillEndLoop;
    Event<SkillEffect&> onSkillBack; ///< The attacker may go home.
    Event<SkillEffect&> onSkillEnd;

    /// Calls back when it begins, with none when there is no such effect.
    void PlayBuff(const std::string& id, Callback<BuffEffect*> onStart = {});
    void HideBuff(const std::string& id);

    /// The fighter's own figure. One without animations plays nothing.
    IAnimationState& GetAnimationState() const { return *animationState; }

protected:
    void OnCreated() override;

private:
    std::vector<SkillEffect*> SpawnSkill(const Skill& skill);
    void Listen(SkillEffect& effect);

    std::shared_ptr<IAnimationState> animationState;
};
