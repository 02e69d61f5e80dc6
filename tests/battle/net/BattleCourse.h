#pragma once

#include "battle/net/IBattleDataProcessor.h"

/// Runs the phases of a battle without its screens.
class BattleCourse {
public:
    enum class Phase {
        None, ///< Between two rounds
        Syncing,
        Inputing, ///< The player picks cards
        WaitingOpponent,
        RequestScene,
        Over
    };

    BattleCourse(IBattleDataProcessor& battle, int playersTeam)
        : battle(battle)
        , playersTeam(playersTeam) {}

    /// Called once per frame.
    void Step() { phase = GetNext(); }
    Phase GetPhase() const { return phase; }

    Callback<> onRound; ///< A round has begun with a new state.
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
