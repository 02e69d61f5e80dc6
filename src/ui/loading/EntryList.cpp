#include "ui/loading/EntryList.h"

#include "engine/core/Reflect.h"

REFLECT(EntryList, BaseLoadingScroller) {}

void EntryList::Fill(int count, std::function<void(DynamicScrollerCellView&, int)> fill) {
    fillRow = std::move(fill);
    SetItemCount(count);
    SetMode(count > 0 ? LoadingScrollerMode::Idle : LoadingScrollerMode::Empty);
}

DynamicScrollerCellView* EntryList::GetCellView(DynamicScroller& list, int index) {
    DynamicScrollerCellView* cell = list.GetCellView(entryTemplate.Get(), index);
    fillRow(*cell, index);
    return cell;
}
