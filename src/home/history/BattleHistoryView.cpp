/*
 * Reads the battle history page by page and shows it in a list. The buttons and the first frame
 * start a request through the page reader, which calls OnPageFetched with the answer. Each request
 * and each answer also updates the buttons, so that the player can't turn pages while one is being
 * read.
 */
#include "home/history/BattleHistoryView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "home/history/MatchHistoryEntry.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/MatchActions.h"
#include "ui/loading/EntryList.h"

REFLECT(BattleHistoryView, BasePage) {
    FIELDS(isTower, list, buttonNext, buttonPrev, buttonRefresh);
    METHODS(OnClickNext, OnClickPrev, FetchPage);
}

BattleHistoryView::BattleHistoryView()
    : pages(
          [this](int offset, int limit) {
              // The choice is made at each request, since isTower still has its default value
              // while the constructor runs.
              return isTower ? StoreActions::GetTowerBattlesHistory(offset, limit)
                             : StoreActions::GetPvPBattlesHistory(offset, limit);
          },
          20) {
    pages.onAnswer = {this, &BattleHistoryView::OnPageFetched};
}

void BattleHistoryView::OnFirstFrame() {
    list->emptyText = isTower ? "locid.battlelog.none.towers" : "locid.battlelog.none";
    FetchPage();
}

void BattleHistoryView::FetchPage() {
    pages.Refresh();
    RefreshLoadingState();
}

void BattleHistoryView::TurnPage(int step) {
    pages.Turn(step);
    RefreshLoadingState();
}

void BattleHistoryView::RefreshLoadingState() {
    const bool isReady = !pages.IsReading();
    buttonNext->SetInteractable(isReady && pages.HasNext());
    buttonPrev->SetInteractable(isReady && pages.HasPrevious());
    buttonRefresh->SetInteractable(isReady);
    if (!isReady) list->SetMode(LoadingScrollerMode::Loading);
}

/// Adds the battles that this device has recorded and the server doesn't list yet. Those that are older than
/// the server's battles on this page are left out, because they belong on a later page.
void BattleHistoryView::AddLocalBattles(BattlePvPHistoriesData& firstPage) const {
    firstPage.MergeOld(*GameServerAPI::Store()->GetBattleHistories());
    // Only the end of the list is trimmed. If there's a next page, the order local, server, local,
    // local loses its last two battles; on the last page, all four stay.
    auto& battles = firstPage.battles;
    while (pages.HasNext() && !battles.empty() && battles.back()->isLocal) battles.pop_back();
}

void BattleHistoryView::OnPageFetched(const ActionPtr& action) {
    // Done before the answer is checked, so that the buttons are updated after a failure too.
    RefreshLoadingState();
    const auto answer = action->error ? nullptr : BattlePvPHistoriesData::FromJson(action->answer);
    if (!answer)
        return list->SetMode(LoadingScrollerMode::Failed, action->error ? ErrorText(*action->error) : "");
    const bool isFirstPage = !pages.HasPrevious();
    if (!isTower && isFirstPage) AddLocalBattles(*answer);
    const int lastPage = std::exchange(shownPage, pages.GetPage());
    list->Show<MatchHistoryEntry>(answer->battles);
    // Loading the same page again keeps the scroll position; going from page 0 to page 1 starts at
    // the top.
    if (shownPage != lastPage && !answer->battles.empty()) list->JumpTo(0);
}
