/*
 * Declares the slice of tournaments with isRestored set to false; TournamentPlayersReducer handles
 * several of the same requests for the players.
 */
#pragma once

#include "models/modes/TournamentsData.h"
#include "store/slices/SliceReducer.h"

/// The player-made tournaments
class TournamentReducer final : public SliceReducer<TournamentReducer, TournamentsData> {
public:
    static constexpr const char* key = "-tournament.json";
    static constexpr bool isRestored = false;

private:
    Value Next(const Value& old, StoreAction& action) override;
};
