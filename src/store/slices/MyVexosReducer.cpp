#include "store/slices/MyVexosReducer.h"

SLICE(MyVexosReducer, GetMyVexos);

MyVexosReducer::Value MyVexosReducer::Next(const Value& old, StoreAction& action) {
    if (!action.Is(StoreActionType::GetMyVexos)) return old;
    const auto page = Parse(action.answer);
    if (!page) return old;
    const bool isFirstPage = action.Get<int>("offset") == 0 && !action.Get<bool>("isSearch");
    if (isFirstPage) return page;
    const auto next = std::make_shared<MyVexosData>();
    next->items = old->items;
    // Despite its name, MergeOld gets the new page here. It appends the Vexos that aren't in the list yet,
    // which keeps the server's order.
    next->MergeOld(*page);
    return next;
}
