#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class BuffEffect;
class IAnimationState;
class SkillEffect;

/// The hub of a fighter's effects, on its root object. It makes the effects of the fighter's skills and
/// buffs, with their sounds, and tells each moment of a skill to whoever acts it out.
class FighterEffect : public Component {
public:
    struct Hit {
        bool isMissed = false;   ///< Nothing is to be seen at the targets.
        bool isCritical = false; ///< It is felt longer.
    };
    static constexpr double SecondsBetweenHits = 0.25;

    struct Skill {
        std::string id; ///< such as "beast_bite": see AnimationNames
        std::vector<Ref<FighterEffect>> targets = {};
        std::vector<Hit> hits = std::vector<Hit>(1); ///< one effect each
        int loops = 1;                               ///< of the part of the clip that can be repeated
        std::string attackAnimation = {};            ///< in place of what the effect asks for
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

    /// How high the fighter's health hangs over its feet. The signs of buffs come above that.
    float barHeight = 2;

    /// Calls back when it begins, with none when there is no such effect.
    void PlayBuff(const std::string& id, Callback<BuffEffect*> onStart = {});
    void HideBuff(const std::string& id);

    /// The fighter's own figure. One without animations plays nothing.
    IAnimationState& GetAnimationState() const;

private:
    std::vector<SkillEffect*> SpawnSkill(const Skill& skill);
    void ForwardEvents(SkillEffect& effect);
};
