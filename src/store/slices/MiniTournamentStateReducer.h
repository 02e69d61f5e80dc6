/*
 * Declares a personal slice that starts with its default value after a restart, even if a saved
 * copy exists.
 */
#pragma once

#include "models/modes/MiniTournamentData.h"
#include "store/slices/SliceReducer.h"

/// The current mini tournament
class MiniTournamentStateReducer final : public SliceReducer<MiniTournamentStateReducer, MiniTournamentData> {
public:
    static constexpr const char* key = "-miniTournamentState.json";
    static constexpr bool isRestored = false;

private:
    Value Next(const Value& old, StoreAction& action) override;
};
