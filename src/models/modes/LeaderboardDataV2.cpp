/*
 * Registers tiers and leaderboards for reflection, finds a player's entry by address and decides
 * when the data is outdated.
 */
#include "models/modes/LeaderboardDataV2.h"

#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "models/StateModel.h"

REFLECT(UserTier) {
    FIELDS(clientID, score, rank, tier, updatedAt);
}
REFLECT(LeaderboardDataV2) {
    FIELDS(items, updatedAt);
}
// Has no fields of its own; those of the base class are enough.
REFLECT(UserTiersData, LeaderboardDataV2) {}

bool UserTier::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 300);
}

const UserTier* LeaderboardDataV2::Get(std::string_view address) const {
    const auto found = std::ranges::find_if(
        items, [&](const UserTier& one) { return Letters::EqualIgnoringCase(one.clientID, address); });
    // Points into `items`, so it is valid only until that list changes.
    return found == items.end() ? nullptr : &*found;
}

bool LeaderboardDataV2::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 300);
}
