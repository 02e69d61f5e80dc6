/*
 * Replaces the chest list with a parsed answer, or removes a claimed chest locally without waiting
 * for a new list.
 */
#include "store/slices/ChestStateReducer.h"

SLICE(ChestStateReducer, GetChests);

ChestStateReducer::Value ChestStateReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::GetChests)) {
        const Value next = Parse(action.answer);
        return next ? next : old;
    }
    if (action.Is(StoreActionType::ClaimChest)) {
        const int index = action.Get<int>("index", -1);
        const auto type = action.Get<std::string>("chestType");
        const auto next = std::make_shared<ChestListData>(*old);
        // Index and type must both match: claiming index 2 with another type than the stored chest
        // has removes nothing.
        std::erase_if(next->items, [&](const ChestData& chest) {
            return chest.index == index && chest.chestType == type;
        });
        return next;
    }
    return old;
}
