#pragma once

#include "battle/net/TurnResult.h"

#include <memory>
#include <string>
#include <string_view>

/// What a round comes to, as it is to be shown: a turn for each card that is played, and after them what the
/// rush does. While a card has its turn, all changes belong to it.
class RoundRecord {
public:
    using StatsId = TurnResult::StatsChangeTrigger::StatsId;

    /// Begins a round.
    void Clear();
    /// Begins to record its turns.
    void ClearTurns();
    /// The card will have its turn after those that were added before.
    void AddTurn(std::shared_ptr<BattleCardInfo> card);
    /// Nobody plays a card. All changes belong to this turn from now on.
    void AddEmptyTurn();
    /// The card of this unique id has its turn from now on. None, and nothing changes, when it isn't among
    /// the others.
    TurnResult* BeginTurn(const std::string& uniqueId);
    bool HasBegun() const { return fillingTurn >= 0; }
    /// The turn to which changes belong; none while no card has its turn.
    TurnResult* GetFillingTurn() const;

    // These do nothing while no card has its turn.
    void AddStats(std::string fighterId, StatsId statsId, int value);
    void AddText(std::string fighterId, std::string abilityId, std::string text);
    void AddAction(SyncActionInfo action);

    // Emptied in place, since those who play them have them, too.
    const std::shared_ptr<TurnList> turns = std::make_shared<TurnList>();
    const std::shared_ptr<DamageList> curseTurns = std::make_shared<DamageList>();
    std::string_view phase; ///< A TurnPhase: at which moment of the turn changes are to be shown.

private:
    TurnResult& Append(std::string attackerId);

    int fillingTurn = -1;
    int lastTurnId = -1;
};
