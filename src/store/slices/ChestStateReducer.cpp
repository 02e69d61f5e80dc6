#include "store/slices/ChestStateReducer.h"

#include <algorithm>

SLICE(ChestStateReducer, GetChests);

ChestStateReducer::Value ChestStateReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::GetChests)) {
        const Value next = Parse(action.answer);
        return next ? next : old;
    }
    if (action.Is(StoreActionType::ClaimChest)) {
        // What was inside shows in what the player has by now.
        constexpr const char* telling[] = {"currencies", "artifacts", "rewards"};
        action.saysTooLittle =
            std::ranges::none_of(telling, [&](const char* list) { return action.answer[list].Count() > 0; });
        const int index = action.Get<int>("index", -1);
        const auto type = action.Get<std::string>("chestType");
        const auto next = std::make_shared<ChestListData>(*old);
        std::erase_if(next->items, [&](const ChestData& chest) {
            return chest.index == index && chest.chestType == type;
        });
        return next;
    }
    return old;
}
