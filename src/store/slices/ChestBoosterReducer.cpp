/*
 * Takes the booster from a direct answer or from the "booster" part of a purchase answer, and asks
 * for a reread if the purchase can't be parsed.
 */
#include "store/slices/ChestBoosterReducer.h"

SLICE(ChestBoosterReducer, GetChestBooster);

ChestBoosterReducer::Value ChestBoosterReducer::Next(const Value& old, StoreAction& action) {
    std::shared_ptr<BoosterData> next;
    if (action.Is(StoreActionType::GetChestBooster)) next = Parse(action.answer);
    if (action.Is(StoreActionType::BuyChestBooster)) {
        next = Parse(action.answer["booster"], *old);
        action.needsReread = !next;
    }
    if (!next) return old;
    next->updatedAt = Date::Now();
    return next;
}
