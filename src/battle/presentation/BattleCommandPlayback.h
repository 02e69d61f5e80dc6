#pragma once

#include "battle/net/TurnCommands.h"
#include "battle/presentation/AttackAnimationState.h"
#include "battle/presentation/CommonFighterFigure.h"

#include <map>

/// Acts out one attack, or a combo of several, on the fighters' figures. The server has already decided the
/// outcome; this only shows it. The owner calls it every frame:
///
///     playback.SetAttackCommand(fighters, turn);
///     …
///     if (playback.GetStateType() == AttackStateType::Finished) {
///         playback.ResetIfFinished(); // ready for the next
///     } else if (playback.Step()) {
///         Announce(playback.GetStateType());
///     }
class BattleCommandPlayback : public Object {
public:
    /// The figures by their fighters' ids.
    using Fighters = std::map<std::string, Ref<CommonFighterFigure>>;

    // Both are ignored unless the state is Idle.
    void SetAttackCommand(Fighters all, std::shared_ptr<TurnData> attack);
    void SetComboCommand(Fighters all, std::shared_ptr<TurnComboAttackCommand> combo);

    /// Continues the attack. Returns whether the state has changed.
    bool Step() { return state.Step(); }
    void ResetIfFinished();
    AttackStateType GetStateType() const { return state.GetType(); }

    /// Called when a hit is shown, which is the moment to show its consequences for the fighters.
    Callback<> onHit;

    /// Null between two attacks.
    const std::shared_ptr<TurnData>& GetAttackCommand() const { return attackCommand; }
    const std::shared_ptr<TurnComboAttackCommand>& GetComboCommand() const { return comboAttackCommand; }
    /// The index of the current attack in the combo; -1 before the first one.
    int GetAttackSequenceNo() const { return attackSequenceNo; }

    // Null if there's no attack or no such figure.
    /// The fighter that began the attack, and returns to its slot in the end.
    CommonFighterFigure* GetAttackerFigure() const;
    /// The fighter that strikes now, which is the defender during a counter-attack.
    CommonFighterFigure* GetActingFigure() const;
    CommonFighterFigure* GetTargetFigure() const;
    TurnAttackType GetActingAttackType() const;

private:
    friend class AttackAnimationState;

    void Clear();
    void TakeNextAttack();
    void SendAllToIdle() const;
    /// Unless the hit misses, shows its damage at the target and calls onHit.
    void TriggerHit() const;
    CommonFighterFigure* FindFigure(const std::string& id) const;

    Fighters fighters;
    std::shared_ptr<TurnComboAttackCommand> comboAttackCommand;
    std::shared_ptr<TurnData> attackCommand;
    int attackSequenceNo = -1;
    AttackAnimationState state{*this};
};
