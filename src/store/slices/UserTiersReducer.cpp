/*
 * Collects the tiers of players from two kinds of answers, the leaderboard and GetUserTiers. Next
 * upserts them by clientID into a copy of the slice, so players missing from an answer stay, and
 * an empty result changes nothing.
 */
#include "store/slices/UserTiersReducer.h"

#include "models/StateModel.h"
#include "store/GameServerAPI.h"

SLICE(UserTiersReducer, GetUserTiers);

static std::vector<UserTier> ReadTiers(const StoreAction& action) {
    // This matters for the leaderboard too: without it, the store's list from an earlier answer
    // would be stamped as new.
    if (!action.answer.IsObject()) return {};
    // The store already has the players from this answer, since LeaderboardV2StateReducer runs first.
    if (action.Is(StoreActionType::GetLeaderboardV2))
        return GameServerAPI::Store()->GetLeaderboardV2()->items;
    if (!action.Is(StoreActionType::GetUserTiers)) return {};
    return JsonRecord::Read<LeaderboardDataV2>(action.answer).value_or(LeaderboardDataV2()).items;
}

UserTiersReducer::Value UserTiersReducer::Next(const Value& old, StoreAction& action) {
    std::vector<UserTier> tiers = ReadTiers(action);
    if (tiers.empty()) return old;
    const Date now = Date::Now();
    for (UserTier& tier : tiers) tier.updatedAt = now;
    const auto next = std::make_shared<UserTiersData>(*old);
    StateModel::UpsertAll(next->items, std::move(tiers), &UserTier::clientID);
    return next;
}
