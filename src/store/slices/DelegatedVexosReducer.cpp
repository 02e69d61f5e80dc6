#include "store/slices/DelegatedVexosReducer.h"

DelegatedVexosReducer::Value DelegatedVexosReducer::Next(const Value& old, StoreAction& action) {
    if (!action.Is(StoreActionType::GetDelegatedVexos)) return old;
    const auto next = Parse(action.response);
    if (!next) return old;
    if (action.GetInt("offset") != 0) next->MergeOld(*old);
    next->updatedAt = Date::Now();
    return next;
}
