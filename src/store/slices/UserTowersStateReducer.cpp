#include "store/slices/UserTowersStateReducer.h"

#include <algorithm>

SLICE(UserTowersStateReducer, GetUserTowers);

UserTowersStateReducer::Value UserTowersStateReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::BattlesOver)) {
        const auto outdated = std::make_shared<UserTowersData>(*old);
        for (UserTower& tower : outdated->items) tower.updatedAt = {};
        return outdated;
    }
    const auto next = action.Is(StoreActionType::GetUserTowers) ? Parse(action.answer) : nullptr;
    if (!next) return old;
    for (UserTower& tower : next->items) {
        tower.updatedAt = Date::Now();
        std::ranges::stable_sort(tower.floors, {}, &UserTowerFloor::index);
    }
    next->MergeOld(*old);
    return next;
}

UserTowersStateReducer::Value UserTowersStateReducer::NextAfterError(const Value& old, StoreAction& action) {
    if (!action.Is(StoreActionType::GetUserTowers)) return old;
    // Without progress, but read now, so that nobody asks again at once.
    const auto next = std::make_shared<UserTowersData>();
    for (const std::string& id : action.Get<std::vector<std::string>>("towerIDs"))
        next->items.push_back({.towerID = id, .floors = {}, .updatedAt = Date::Now()});
    next->MergeOld(*old);
    return next;
}
