#include "store/slices/VexoGxpStateReducer.h"

VexoGxpStateReducer::Value VexoGxpStateReducer::Next(const Value& old, StoreAction& action) {
    if (!action.Is(StoreActionType::GetVexoGxps) || !action.response) return old;
    const auto next = VexoGxpListData::FromJsonString(*action.response);
    if (!next) return old;
    next->MergeOld(*old);
    return next;
}
