#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class BuffEffect;
class IAnimationState;
class SkillEffect;

/// Plays the effects and sounds of a fighter's skills and buffs, and reports each moment of a skill as an
/// event. This component is on the fighter's root object.
class FighterEffect : public Component {
public:
    struct Hit {
        bool isMissed = false;   ///< nothing is shown at the targets
        bool isCritical = false; ///< freezes the fighters longer; see Impact
    };
    static constexpr double SecondsBetweenHits = 0.25;

    struct Skill {
        std::string id; ///< the effect's id, such as "beast_bite"; see AnimationNames
        std::vector<Ref<FighterEffect>> targets = {};
        std::vector<Hit> hits = std::vector<Hit>(1); ///< each has an effect of its own
        int loops = 1;                               ///< how often the repeatable part of the clip is played
        std::string attackAnimation = {};            ///< replaces the one that the effect asks for
    };
    /// Plays the effect "default" if the skill is unknown. If that is missing, too, no event is raised.
    void PlaySkill(const Skill& skill);

    // The moments of a skill. The arguments are the effect, and the animation or time that it asks for.
    Event<SkillEffect&> onSkillStart;
    Event<SkillEffect&> onSkillStartLoop;
    Event<SkillEffect&, const std::string&> onSkillAttack; ///< the attacker strikes
    Event<SkillEffect&, float> onSkillThrow;               ///< a projectile flies for this many seconds
    Event<SkillEffect&, const std::string&> onSkillHit;
    Event<SkillEffect&> onSkillEndLoop;
    Event<SkillEffect&> onSkillBack; ///< the attacker may return to its slot
    Event<SkillEffect&> onSkillEnd;

    /// The height of the fighter's HP bar above its feet. Icons of buffs are shown above the bar.
    float barHeight = 2;

    /// Calls `onStart` with the effect at once, or with null if there's no such effect.
    void PlayBuff(const std::string& id, Callback<BuffEffect*> onStart = {});
    void HideBuff(const std::string& id);

    /// Returns the animations of the fighter's own figure. If it has none, the result plays nothing.
    IAnimationState& GetAnimationState() const;

private:
    std::vector<SkillEffect*> SpawnSkill(const Skill& skill);
    void ForwardEvents(SkillEffect& effect);
};
