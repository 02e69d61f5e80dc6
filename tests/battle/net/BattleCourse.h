#pragma once

#include "battle/net/IBattleDataProcessor.h"

/// Leads a battle from round to round, as its screens do, but without them.
class BattleCourse {
public:
    enum class Phase {
        None, ///< Between two rounds.
        Syncing,
        Inputing, ///< The player picks cards.
        WaitingOpponent,
        RequestScene,
        Over
    };

    BattleCourse(IBattleDataProcessor& battle, int playersTeam)
        : battle(battle)
        , playersTeam(playersTeam) {}

    /// Once a frame.
    void Step() { phase = GetNext(); }
    Phase GetPhase() const { return phase; }

    Callback<> onRound; ///< One begins: the battle has a new state.
    Callback<const TurnList&, const DamageList&> onPlayed;

private:
    Phase GetNext();
    Phase BeginRound();
    Phase EnterNextScene();

    IBattleDataProcessor& battle;
    const int playersTeam;
    Phase phase = Phase::None;
    bool knowsNextScene = false;
};
