#pragma once

#include "battle/flow/BattleEventInfo.h"
#include "battle/net/TurnResult.h"
#include "engine/core/Callback.h"

/// Plays the turns of a round one after another. Sends each card to the figures as a command; consecutive
/// cards of one fighter become a combo. As the figures reach each phase of the attack, it dispatches the
/// changes that belong to this phase, and afterwards those that were missed.
class CardCastingController : public Object {
public:
    CardCastingController();

    void Setup(std::shared_ptr<TurnList> turns, Callback<> onRoundComplete);
    /// Called once per frame.
    void Step();
    /// Whether a card is being played, so the phases have to wait.
    bool IsPlayingAnimation() const { return isPlayingAnimation; }

private:
    void PopShieldwallStickers() const;
    void ActivateNextTurns();
    /// Fills `activatingTurns` with the next turn that plays a card, and all that continue its combo.
    void TakeNextTurns();
    /// Whether the next turn belongs to the same combo as those in `activatingTurns`.
    bool IsNextTurnInCombo() const;
    void PopCannonSticker() const;
    void BeginTurnCommand();
    void FinishCasting();

    void OnAnimationTrigger(const AnimationTriggerInfo& info);
    /// Applies the changes of the turn that no animation has shown, unless a later one supersedes them.
    static void ApplyMissedTriggers(TurnResult& turn);
    static void ApplyStatsChange(TurnResult::StatsChangeTrigger& change, const TurnResult& turn);
    static void PopHitStickers(const TurnResult::StatsChangeTrigger& change, const TurnResult& turn);

    std::shared_ptr<TurnList> turnsInRound; ///< Null while nothing is played
    TurnList activatingTurns;
    std::size_t nextTurn = 0;
    bool isPlayingAnimation = false;
    Callback<> onRoundComplete;
};
