/*
 * Replaces the tiers with a readable answer to GetTiersConfig, stamped with the current time;
 * otherwise the old value stays.
 */
#include "store/slices/TiersConfigReducer.h"

SLICE(TiersConfigReducer, GetTiersConfig);

TiersConfigReducer::Value TiersConfigReducer::Next(const Value& old, StoreAction& action) {
    const auto next = action.Is(StoreActionType::GetTiersConfig) ? Parse(action.answer) : nullptr;
    if (!next) return old;
    next->updatedAt = Date::Now();
    return next;
}
