#include "store/slices/MyVexosReducer.h"

SLICE(MyVexosReducer, GetMyVexos);

MyVexosReducer::Value MyVexosReducer::Next(const Value& old, StoreAction& action) {
    if (!action.Is(StoreActionType::GetMyVexos)) return old;
    const auto page = Parse(action.answer);
    if (!page) return old;
    const bool isFirstPage = action.Get<int>("offset") == 0 && !action.Get<bool>("isSearch");
    if (isFirstPage) return page;
    // Keeps the server's order: what we already have comes first.
    const auto next = std::make_shared<MyVexosData>();
    next->items = old->items;
    next->MergeOld(*page);
    return next;
}
