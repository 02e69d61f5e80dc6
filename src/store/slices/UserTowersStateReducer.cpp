/*
 * Keeps the player's progress in the towers. An answer is stamped, sorted by floor and merged with
 * the old value, and then requested towers that are still missing get empty entries. BattlesOver
 * only clears the times and keeps the progress.
 */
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
    // This has to come before the search below, or a tower known from earlier could get an empty
    // entry.
    next->MergeOld(*old);
    // The server leaves out towers in which the player hasn't won yet.
    for (const std::string& id : action.Get<std::vector<std::string>>("towerIDs")) {
        if (!next->Find(id)) next->items.push_back({.towerID = id, .floors = {}, .updatedAt = Date::Now()});
    }
    return next;
}
