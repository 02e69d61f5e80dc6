#pragma once

#include "battle/flow/BattleEventInfo.h"
#include "battle/net/TurnResult.h"
#include "engine/core/Callback.h"

/// Plays the turns of a round one after another. It hands each card, or several that one fighter plays in a
/// row, to the figures as one command, and lets everybody see what changed at the moment of the attack to
/// which it belongs. Whatever the figures left out is shown when they are done.
class CardCastingController : public Object {
public:
    CardCastingController();

    void Setup(std::shared_ptr<TurnList> turns, Callback<> onRoundComplete);
    /// Once a frame.
    void Step();
    /// A card is being played: the battle waits.
    bool IsPlayingAnimation() const { return isPlayingAnimation; }

private:
    void PopShieldwallStickers() const;
    void ActivateNextTurns();
    /// Moves the next turn with a card to `activatingTurns`, and all that its fighter plays right after it.
    void TakeNextTurns();
    /// Whether the next turn is acted out in one go with those in `activatingTurns`.
    bool IsNextTurnInCombo() const;
    void PopCannonSticker() const;
    void BeginTurnCommand();
    void FinishCasting();

    void OnAnimationTrigger(const AnimationTriggerInfo& info);
    /// Shows all that the turn changed and nobody has seen, of each value only the last.
    static void ApplyMissedTriggers(TurnResult& turn);
    static void ApplyStatsChange(TurnResult::StatsChangeTrigger& change, const TurnResult& turn);
    static void PopHitStickers(const TurnResult::StatsChangeTrigger& change, const TurnResult& turn);

    std::shared_ptr<TurnList> turnsInRound; ///< None while nothing is played.
    TurnList activatingTurns;
    std::size_t nextTurn = 0;
    bool isPlayingAnimation = false;
    Callback<> onRoundComplete;
};
