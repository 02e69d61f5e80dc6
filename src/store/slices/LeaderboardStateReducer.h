#pragma once

#include "models/battle/LeaderboardData.h"
#include "store/slices/SliceReducer.h"

/// An older ranking. Nothing fills it any more.
class LeaderboardStateReducer final : public SliceReducer<LeaderboardStateReducer, LeaderboardData> {
public:
    static constexpr const char* key = "-leaderboardState";
    static constexpr bool isRestored = false;

private:
    Value Next(const Value& old, StoreAction&) override { return old; }
};
