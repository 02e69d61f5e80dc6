/*
 * Takes a readable answer to GetVexoGxps as the new list and merges the old one into it.
 */
#include "store/slices/VexoGxpStateReducer.h"

SLICE(VexoGxpStateReducer, GetVexoGxps);

VexoGxpStateReducer::Value VexoGxpStateReducer::Next(const Value& old, StoreAction& action) {
    if (!action.Is(StoreActionType::GetVexoGxps)) return old;
    const auto next = VexoGxpListData::FromJson(action.answer);
    if (!next) return old;
    next->MergeOld(*old);
    return next;
}
