#include "store/slices/LeaderboardV2StateReducer.h"

SLICE(LeaderboardV2StateReducer, GetLeaderboardV2);

LeaderboardV2StateReducer::Value LeaderboardV2StateReducer::Next(const Value& old, StoreAction& action) {
    const auto next = action.Is(StoreActionType::GetLeaderboardV2) ? Parse(action.answer) : nullptr;
    if (!next) return old;
    next->updatedAt = Date::Now();
    return next;
}
