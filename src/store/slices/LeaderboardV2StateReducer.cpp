/*
 * Replaces the ranking with a parsed answer, and clears only its time stamp when battles are over,
 * so the old ranking remains while counting as outdated.
 */
#include "store/slices/LeaderboardV2StateReducer.h"

SLICE(LeaderboardV2StateReducer, GetLeaderboardV2);

LeaderboardV2StateReducer::Value LeaderboardV2StateReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::BattlesOver)) {
        const auto outdated = std::make_shared<LeaderboardDataV2>(*old);
        outdated->updatedAt = {};
        return outdated;
    }
    const auto next = action.Is(StoreActionType::GetLeaderboardV2) ? Parse(action.answer) : nullptr;
    if (!next) return old;
    next->updatedAt = Date::Now();
    return next;
}
