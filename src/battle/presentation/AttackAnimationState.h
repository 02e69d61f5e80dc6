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

/// Where an attack stands while BattleCommandPlayback acts it out. The table in the .cpp says what each state
/// begins with and what comes next. Whatever a state waits for, it goes on after some seconds of the game.
class AttackAnimationState : public Object {
public:
    explicit AttackAnimationState(BattleCommandPlayback& attack)
        : context(attack) {}

    AttackStateType GetType() const { return type; }
    /// Once a frame; whether another state began.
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
    /// Whether an earlier blow of the combo brought it there.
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
    /// The attack's current hit was seen; goes on to the next, if there is one.
    void ReportHit();
    void ReportAllHits();
    /// Who strikes back does so only once.
    bool HasHit(int index) const;
    /// To be called when what this state waits for has happened; later it does nothing.
    Callback<> WhenDone();

    BattleCommandPlayback& context;
    AttackStateType type = AttackStateType::Idle;
    int stateCount = 0; ///< how many states there were
    float time = 0;     ///< seconds of the game since this one began, or since its latest hit
    bool isDone = false;
    bool isWalkingBack = false;
    Ref<FighterEffect> attacker; ///< whose skill is being played
};
