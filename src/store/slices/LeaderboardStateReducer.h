#pragma once

#include "models/battle/LeaderboardData.h"
#include "store/slices/SliceReducer.h"

/// An unused ranking. No action fills it; see LeaderboardV2StateReducer for the current one.
class LeaderboardStateReducer final : public SliceReducer<LeaderboardStateReducer, LeaderboardData> {
public:
    static constexpr const char* key = "-leaderboardState";
    static constexpr bool isRestored = false;

private:
    Value Next(const Value& old, StoreAction&) override { return old; }
};
