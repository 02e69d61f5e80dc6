/*
 * Declares the ranking slice, which sets isRestored to false and computes its next value from
 * BattlesOver and its own answer.
 */
#pragma once

#include "models/modes/LeaderboardDataV2.h"
#include "store/slices/SliceReducer.h"

/// The best players of the season
class LeaderboardV2StateReducer final : public SliceReducer<LeaderboardV2StateReducer, LeaderboardDataV2> {
public:
    static constexpr const char* key = "-leaderboardStateV2";
    static constexpr bool isRestored = false;

private:
    Value Next(const Value& old, StoreAction& action) override;
};
