#pragma once

#include "battle/net/TurnCommands.h"
#include "battle/presentation/AttackAnimationState.h"
#include "battle/presentation/CommonFighterFigure.h"

#include <map>

/// Acts out one attack, or a combo of them, on the fighters' figures. The server has decided everything; this
/// only brings it before the player's eyes. Whoever has a battle's turns steps it every frame:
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
    /// Figures by their fighters' ids.
    using Fighters = std::map<std::string, Ref<CommonFighterFigure>>;

    // Only taken while the state is Idle.
    void SetAttackCommand(Fighters all, std::shared_ptr<TurnData> attack);
    void SetComboCommand(Fighters all, std::shared_ptr<TurnComboAttackCommand> combo);

    /// Whether another state began.
    bool Step() { return state.Step(); }
    void ResetIfFinished();
    AttackStateType GetStateType() const { return state.GetType(); }

    /// A hit is seen right now: the moment for what it does to the fighters.
    Callback<> onHit;

    /// None between two attacks.
    const std::shared_ptr<TurnData>& GetAttackCommand() const { return attackCommand; }
    const std::shared_ptr<TurnComboAttackCommand>& GetComboCommand() const { return comboAttackCommand; }
    /// Of the attack in the combo; -1 before the first.
    int GetAttackSequenceNo() const { return attackSequenceNo; }

    // None without an attack, or without such a figure.
    /// Who began, and has to go home in the end.
    CommonFighterFigure* GetAttackerFigure() const;
    /// Who strikes right now: the defender while it strikes back.
    CommonFighterFigure* GetActingFigure() const;
    CommonFighterFigure* GetTargetFigure() const;
    TurnAttackType GetActingAttackType() const;

private:
    friend class AttackAnimationState;

    void Clear();
    void TakeNextAttack();
    void SendAllToIdle() const;
    /// Shows the hit at the target, and tells it.
    void TriggerHit() const;
    CommonFighterFigure* FindFigure(const std::string& id) const;

    Fighters fighters;
    std::shared_ptr<TurnComboAttackCommand> comboAttackCommand;
    std::shared_ptr<TurnData> attackCommand;
    int attackSequenceNo = -1;
    AttackAnimationState state{*this};
};
