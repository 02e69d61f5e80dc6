#include "store/slices/UserTiersReducer.h"

#include "app/util/CommonExtensions.h"

SLICE(UserTiersReducer, GetUserTiers);

UserTiersReducer::Value UserTiersReducer::Next(const Value& old, StoreAction& action) {
    const bool tellsTiers =
        action.Is(StoreActionType::GetLeaderboardV2) || action.Is(StoreActionType::GetUserTiers);
    const auto answer = tellsTiers ? Parse(action.answer) : nullptr;
    if (!answer) return old;
    const auto next = std::make_shared<UserTiersData>(*old);
    for (UserTier& tier : answer->items) {
        tier.updatedAt = Date::Now();
        CommonExtensions::Upsert(next->items, tier, &UserTier::clientID);
    }
    return next;
}
