#include "store/slices/TowersStateReducer.h"

#include <algorithm>

SLICE(TowersStateReducer, GetTowers);

using Value = TowersStateReducer::Value;

/// Stores the floors of a tower, which the list of towers doesn't contain.
static Value SetFloors(const Value& old, const StoreAction& action) {
    auto answer = JsonRecord::Read<Tower>(action.answer);
    const auto known = old->Find(action.Get<std::string>("towerID"));
    if (!answer || !known) return old;
    std::ranges::stable_sort(answer->floors, {}, &TowerFloor::index);
    for (TowerFloor& floor : answer->floors) floor.Complete(); // adds what the server may leave out
    const auto tower = std::make_shared<Tower>(*known);
    tower->floors = std::move(answer->floors);
    const auto next = std::make_shared<TowersData>(*old);
    std::ranges::replace(next->items, known, std::shared_ptr<const Tower>(tower));
    return next;
}

Value TowersStateReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::GetTowerDetail)) return SetFloors(old, action);
    // The new account type has other towers.
    if (action.Is(StoreActionType::Upgrade2Web3)) return std::make_shared<TowersData>();
    const auto next = action.Is(StoreActionType::GetTowers) ? Parse(action.answer) : nullptr;
    if (!next) return old;
    std::erase(next->items, nullptr);
    return next;
}
