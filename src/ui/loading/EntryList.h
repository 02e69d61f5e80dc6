#pragma once

#include "store/StoreAction.h"
#include "ui/loading/BaseLoadingScroller.h"

#include <functional>
#include <memory>
#include <utility>
#include <vector>

/// A list of records. It may be long, since only the visible rows exist. Rows are copies of a template, whose
/// class derives from DynamicScrollerCellView and has `Show(const Data&)`:
///
///     <rect id="friends" type="EntryList" rect="fill" empty-text="locid.vexo.none" on-retry="Reload">
///       <scroll rect="fill"><scroller id="scroller" rect="top 100%x0" spacing="12"/></scroll>
///       <image id="entryTemplate" type="FriendRow" rect="top 100%x112"> … </image>
///     </rect>
///
///     friends->Show<FriendRow>(store->GetFriends()->items);
///     friends->Read({StoreActions::GetFriends()}, {this, &FriendsView::Fill});
class EntryList : public BaseLoadingScroller {
public:
    /// Replaces the entries and keeps the scroll position. If there are none, shows a notice.
    template <class Row, class Data>
    void Show(std::vector<Data> entries) {
        Show<Row>(std::move(entries), [](Row& row, const Data& entry) { row.Show(entry); });
    }
    /// The same with a function that fills a row, for example to listen to its events:
    ///
    ///     friends->Show<FriendRow>(all, [this](FriendRow& row, const FriendState& one) {
    ///         row.Show(one);
    ///         row.onClick.Set(this, &FriendsView::OnClick);
    ///     });
    template <class Row, class Data>
    void Show(std::vector<Data> entries, std::type_identity_t<std::function<void(Row&, const Data&)>> fill) {
        const auto shown = std::make_shared<const std::vector<Data>>(std::move(entries));
        Fill(static_cast<int>(shown->size()),
             [shown, fill = std::move(fill)](DynamicScrollerCellView& cell, int index) {
                 fill(dynamic_cast<Row&>(cell), (*shown)[static_cast<std::size_t>(index)]);
             });
    }

    /// Sends the requests that load the entries. `onRead` has to show them; it gets false if a request
    /// failed. While the list is empty, a notice says that it is loading or, after a failure, that it
    /// couldn't be loaded, even if Show is called without entries. If Read is called again before the
    /// responses arrive, they are ignored.
    void Read(const std::vector<ActionPtr>& questions, const Callback<bool>& onRead);

    /// Returns the visible rows.
    template <class Row>
    std::vector<Row*> GetRows() const {
        std::vector<Row*> rows;
        for (DynamicScrollerCellView* cell : scroller->GetActiveCells())
            rows.push_back(dynamic_cast<Row*>(cell));
        return rows;
    }
    /// See DynamicScroller::JumpToDataIndex.
    void JumpTo(int index, float offsetFromBegin = 0) { scroller->JumpToDataIndex(index, offsetFromBegin); }

    DynamicScrollerCellView* GetCellView(DynamicScroller& list, int index) override;

private:
    void Fill(int count, std::function<void(DynamicScrollerCellView&, int)> fillRow);

    std::function<void(DynamicScrollerCellView&, int)> fillRow;
    /// The mode for a list without entries. Only a list that was loaded successfully can be called empty.
    LoadingScrollerMode modeIfEmpty = LoadingScrollerMode::Empty;
    int latestRequest = 0; ///< number of the latest call of Read; results of earlier ones are ignored
};
