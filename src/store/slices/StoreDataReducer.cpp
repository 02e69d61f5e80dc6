/*
 * Replaces the store items with a readable answer, taking the recipient from the request rather
 * than from the answer.
 */
#include "store/slices/StoreDataReducer.h"

SLICE(StoreDataReducer, GetStoreData);

StoreDataReducer::Value StoreDataReducer::Next(const Value& old, StoreAction& action) {
    const auto next = action.Is(StoreActionType::Store_GetItems) ? Parse(action.answer) : nullptr;
    if (!next) return old;
    next->recipientId = action.Get<std::string>("recipientId");
    next->updatedAt = Date::Now();
    return next;
}
