/*
 * Keeps a list of records and shows those that pass the filter and the search. Setup replaces the
 * records, drops ticks that no longer apply, sorts and refreshes; later changes of order, filter
 * or keyword work on the same records. The cards get pointers into `vexos`, so whatever replaces
 * or reorders it must be followed by Refresh. Ticks are kept as ids in `selected`, apart from the
 * cards, and so survive for Vexos that are filtered out.
 */
#include "social/guild/vexos/GuildVexosView.h"

#include "config/ViewNames.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "ui/creatures/GuildVexoView.h"
#include "ui/framework/UIManager.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(GuildVexosView, EntryList) {
    FIELDS(title, showUser, clickable, checkable, cellsPerLine, withStatus, freeFirst, keepsSelected,
           tmpTitle, objectFiltered);
    METHODS(OnSortModeChanged, OnClickFilter, Search);
}

using CommonExtensions::SortStat;

void GuildVexosView::OnCreated() {
    EntryList::OnCreated();
    scroller->cellPerLine = cellsPerLine;
    scroller->customMiniCellSize = entryTemplate->GetRectTransform()->GetSize().x;
    Refresh();
}

void GuildVexosView::Setup(std::vector<GuildVexo> records, LoadingScrollerMode mode) {
    vexos = std::move(records);
    modeWhenEmpty = mode;
    const auto hidden = std::erase_if(vexos, [](const GuildVexo& one) { return !one.vexo; });
    // Missing genes are an error only once loading is done; before that they may still be on their
    // way.
    if (hidden > 0 && mode == LoadingScrollerMode::Idle)
        Log::Error("Not found genes: Hide {} guild vexos", hidden);
    // Removes the ticks of Vexos that are gone or no longer free.
    std::erase_if(selected, [this](int id) {
        const auto found = std::ranges::find(vexos, id, &GuildVexo::fighterID);
        return found == vexos.end() || found->status != GuildVexoStatus::free;
    });
    // Must come after the removal above, because the comparison dereferences `vexo`.
    Sort();
    Refresh();
    onSelectChanged();
}

void GuildVexosView::Sort() {
    // Stable, so Vexos that compare as equal keep their previous order.
    std::ranges::stable_sort(vexos, [this](const GuildVexo& a, const GuildVexo& b) {
        if (freeFirst && a.status != b.status) return a.status < b.status;
        return CommonExtensions::CompareByStat(*a.vexo, *b.vexo, sortMode);
    });
}

std::vector<const GuildVexo*> GuildVexosView::FindShown() const {
    std::vector<const GuildVexo*> shown;
    for (const GuildVexo& one : vexos) {
        // Matches anywhere in the id: "12" finds 12, 312 and 4120. An empty keyword finds every
        // id.
        const bool isFound = std::to_string(one.fighterID).find(keyword) != std::string::npos;
        if (isFound && filterParams.Match(one)) shown.push_back(&one);
    }
    return shown;
}

void GuildVexosView::FillCard(GuildVexoView& card, const GuildVexo& vexo) {
    // Only free Vexos get a tick box, in line with Setup, which removes the ticks of others.
    card.Setup(vexo, showUser, clickable, checkable && vexo.status == GuildVexoStatus::free);
    card.SetSelected(selected.contains(vexo.fighterID));
    card.onClick.Set(this, [this](GuildVexoView* clicked) { onClick(clicked->GetData()); });
    card.onSelectChanged.Set(this, &GuildVexosView::OnCardTicked);
}

void GuildVexosView::Refresh() {
    // Setup may run before the scroller is ready. The records and the mode are stored by then, so
    // nothing is lost.
    if (!scroller->delegate) return; // OnCreated calls this again
    std::vector<const GuildVexo*> shown = FindShown();
    objectFiltered->SetActive(!filterParams.IsEmpty());
    tmpTitle->SetText(fmt::format("{} <color=accent-dark>({})</color>", LocText::Get(title), shown.size()));
    // Tells a filter without results from a list without records. With eight Vexos and no match
    // the search text appears; with none at all, `modeWhenEmpty` decides.
    const bool isNothingFound = shown.empty() && !vexos.empty();
    Show<GuildVexoView>(std::move(shown),
                        [this](GuildVexoView& card, const GuildVexo* vexo) { FillCard(card, *vexo); });
    if (isNothingFound) SetMode(LoadingScrollerMode::Empty, LocText::Get("locid.vexo.search.nothing"));
    if (vexos.empty() && modeWhenEmpty != LoadingScrollerMode::Idle) SetMode(modeWhenEmpty);
}

void GuildVexosView::ClearSelected() {
    selected.clear();
    Refresh();
    onSelectChanged();
}

void GuildVexosView::ShowFromStart() {
    if (keepsSelected) {
        Refresh();
    } else {
        ClearSelected(); // also calls Refresh
    }
    // An empty list has no first item to jump to.
    if (GetItemCount() > 0) JumpTo(0);
}

void GuildVexosView::OnSortModeChanged(int option) {
    // Option 0 is SortStat::Id, option 1 the value after it, and so on. The enum and the layout's
    // selector must therefore keep the same order.
    sortMode = static_cast<SortStat>(static_cast<int>(SortStat::Id) + option);
    Sort();
    ShowFromStart();
}

void GuildVexosView::OnClickFilter() {
    // The dialog gets a copy of the filter, and hands a complete new one to OnFilterChanged.
    const GuildVexoFilterData data{.withStatus = withStatus,
                                   .paras = filterParams,
                                   .callback = {this, &GuildVexosView::OnFilterChanged}};
    UIManager::Instance()->Show(ViewNames::GuildVexoFilter, {.initData = data});
}

void GuildVexosView::OnFilterChanged(const GuildVexoFilterParams& params) {
    filterParams = params;
    ShowFromStart();
}

void GuildVexosView::Search(const std::string& digits) {
    keyword = Letters::Trim(digits);
    // Unlike a new filter, a search keeps the ticks and doesn't jump to the start.
    Refresh();
}

void GuildVexosView::OnCardTicked(GuildVexoView* card) {
    const int id = card->GetData().fighterID;
    // The card has already changed its own state, so IsSelected tells what the player wants now.
    if (!card->IsSelected()) {
        selected.erase(id);
    } else if (std::ssize(selected) < maxSelected) {
        selected.insert(id);
    } else {
        // Takes back the tick that the card has just set. With a limit of 3 and three ticked, a
        // fourth leaves `selected` as it was, so onSelectChanged isn't raised.
        card->SetSelected(false);
        return onLimitReached();
    }
    onSelectChanged();
}

std::vector<int> GuildVexosView::GetSelected() const {
    std::vector<int> ids;
    // Goes through the list and not the set, which is sorted by id: if 7 stands before 3 in the
    // list, the result is 7, 3.
    for (const GuildVexo& one : vexos) {
        if (selected.contains(one.fighterID)) ids.push_back(one.fighterID);
    }
    return ids;
}
