#pragma once

#include "battle/net/TurnResult.h"

#include <memory>
#include <string>
#include <string_view>

/// What happened in a round, in the order in which it is shown: a turn for each card played, then the effects
/// of the rush. Changes during a turn belong to its card.
class RoundRecord {
public:
    using StatsId = TurnResult::StatsChangeTrigger::StatsId;

    /// Called at the beginning of a round.
    void Clear();
    /// Called when the server sends the order of the cards.
    void ClearTurns();
    /// Adds the turn of this card after all others.
    void AddTurn(std::shared_ptr<BattleCardInfo> card);
    /// For a round in which nobody plays a card: adds a turn that gets all changes.
    void AddEmptyTurn();
    /// Starts the turn of the card with this unique id, and returns it. Returns null and changes nothing if
    /// the card has no turn.
    TurnResult* BeginTurn(const std::string& uniqueId);
    bool HasBegun() const { return fillingTurn >= 0; }
    /// Returns the turn that is currently being recorded; null if there is none.
    TurnResult* GetFillingTurn() const;
    bool IsRecordingTurn() const { return GetFillingTurn() != nullptr; }

    // These do nothing if no turn is being recorded.
    void AddStats(std::string fighterId, StatsId statsId, int value);
    void AddText(std::string fighterId, std::string abilityId, std::string text);
    void AddAction(SyncActionInfo action);

    // These lists are cleared instead of replaced, because the phases that play them share them.
    const std::shared_ptr<TurnList> turns = std::make_shared<TurnList>();
    const std::shared_ptr<DamageList> curseTurns = std::make_shared<DamageList>();
    std::string_view phase; ///< The TurnPhase in which the recorded changes are shown

private:
    TurnResult& Append(std::string attackerId);

    int fillingTurn = -1;
    int lastTurnId = -1;
};
