/*
 * Fills the rows of a list on demand. Fill stores the row function before it sets the count, since
 * GetCellView calls that function for the rows the scroller asks for. Read sends the requests and
 * chooses the notice for a list that stays empty.
 */
#include "ui/loading/EntryList.h"

#include "engine/core/Reflect.h"
#include "store/GameServerAPI.h"

#include <algorithm>

REFLECT(EntryList, BaseLoadingScroller) {}

void EntryList::Fill(int count, std::function<void(DynamicScrollerCellView&, int)> fill) {
    fillRow = std::move(fill);
    SetItemCount(count);
    SetMode(count > 0 ? LoadingScrollerMode::Idle : modeIfEmpty);
}

void EntryList::Read(const std::vector<ActionPtr>& questions, const Callback<bool>& onRead) {
    using enum LoadingScrollerMode;
    // Set before the requests go out, so that a Fill without entries in the meantime keeps the
    // loading notice.
    modeIfEmpty = Loading;
    if (GetItemCount() == 0) SetMode(Loading);
    ++latestRequest;
    const auto onAnswered = [this, questions, onRead, request = latestRequest](bool isRead) {
        // After two calls of Read, latestRequest is 2; the first answer carries 1 and is dropped.
        if (request != latestRequest) return;
        const bool isOfEarlierPlayer = std::ranges::any_of(questions, &StoreAction::isOfEarlierPlayer);
        modeIfEmpty = isRead || isOfEarlierPlayer ? Empty : Failed;
        if (isOfEarlierPlayer) return;
        onRead(isRead); // shows the entries, which also ends the mode Loading
        if (!isRead) SetMode(Failed);
    };
    GameServerAPI::DispatchList({this, onAnswered}, questions);
}

DynamicScrollerCellView* EntryList::GetCellView(DynamicScroller& list, int index) {
    DynamicScrollerCellView* cell = list.GetCellView(entryTemplate.Get(), index);
    if (cell) fillRow(*cell, index);
    return cell;
}
