/*
 * Declares the slice with the players of each tournament, apart from TournamentReducer, and sets
 * isRestored to false.
 */
#pragma once

#include "models/modes/TournamentPlayersData.h"
#include "store/slices/SliceReducer.h"

/// The players of the player-made tournaments
class TournamentPlayersReducer final : public SliceReducer<TournamentPlayersReducer, TournamentPlayersData> {
public:
    static constexpr const char* key = "-tournamentPlayers.json";
    static constexpr bool isRestored = false;

private:
    Value Next(const Value& old, StoreAction& action) override;
};
