#include "store/slices/MyVexosReducer.h"

MyVexosReducer::Value MyVexosReducer::Next(const Value& old, StoreAction& action) {
    if (!action.Is(StoreActionType::GetMyVexos)) return old;
    const auto page = Parse(action.response);
    if (!page || action.GetInt("offset") == 0) return page ? page : old;
    // The server's order: what is known first.
    const auto next = std::make_shared<MyVexosData>();
    next->items = old->items;
    next->MergeOld(*page);
    return next;
}
