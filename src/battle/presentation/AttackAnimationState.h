#pragma once

#include "engine/core/Callback.h"

class BattleCommandPlayback;
class FighterEffect;
class SkillEffect;

enum class AttackStateType {
    Idle,
    StartAttack,
    MeleeForward,
    PerformMelee,
    PerformRange,
    PerformSupport,
    Attacking,
    EndAttack,
    StartCounter,
    NextAttack,
    MoveBackward,
    Finished
};

/// The state machine that acts out an attack for BattleCommandPlayback. The table in the .cpp file says what
/// happens when a state begins, and which state follows. No state waits forever: after some seconds of game
/// time, the attack continues anyway.
class AttackAnimationState : public Object {
public:
    explicit AttackAnimationState(BattleCommandPlayback& attack)
        : context(attack) {}

    AttackStateType GetType() const { return type; }
    /// Call this once per frame. Returns whether the state has changed.
    bool Step();
    void Enter(AttackStateType next);

private:
    struct Rule {
        AttackStateType type;
        void (*onEnter)(AttackAnimationState&);
        AttackStateType (*onUpdate)(AttackAnimationState&);
    };
    static const Rule rules[];
    const Rule& GetRule() const;

    AttackStateType ChooseNextState() const;
    /// Whether an earlier attack of the combo has already brought the attacker to the target.
    bool IsAtTarget() const;
    void WalkToTarget();
    void BeginCounter();
    void PlaySkill();
    void PlaySupport();
    AttackStateType CheckForHit();
    AttackStateType WalkBack();

    void OnSkillAttack(SkillEffect& effect, const std::string& animation);
    void OnSkillHit(SkillEffect& effect, const std::string& animation);
    void ShowMiss();
    /// Reports that the current hit has been shown, and continues with the next one, if any.
    void ReportHit();
    void ReportAllHits();
    /// Whether the attack has a hit with this index. A counter-attack has only one hit.
    bool HasHit(int index) const;
    /// Returns a callback that ends the current state. It does nothing once another state has begun.
    Callback<> WhenDone();

    BattleCommandPlayback& context;
    AttackStateType type = AttackStateType::Idle;
    int stateCount = 0; ///< the number of states entered so far
    float time = 0;     ///< game time since this state began, or since its latest hit
    bool isDone = false;
    bool isWalkingBack = false;
    Ref<FighterEffect> attacker; ///< the fighter whose skill is playing
};
