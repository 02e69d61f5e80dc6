#include "store/slices/DelegatedVexosReducer.h"

SLICE(DelegatedVexosReducer, GetDelegatedVexos);

DelegatedVexosReducer::Value DelegatedVexosReducer::Next(const Value& old, StoreAction& action) {
    if (!action.Is(StoreActionType::GetDelegatedVexos)) return old;
    const auto next = Parse(action.answer);
    if (!next) return old;
    if (action.Get<int>("offset") != 0) next->MergeOld(*old);
    next->updatedAt = Date::Now();
    return next;
}
