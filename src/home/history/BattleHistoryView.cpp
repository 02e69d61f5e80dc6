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
    ShowReading();
}

void BattleHistoryView::Turn(int step) {
    pages.Turn(step);
    ShowReading();
}

void BattleHistoryView::ShowReading() {
    const bool isFree = !pages.IsReading();
    buttonNext->SetInteractable(isFree && pages.HasNext());
    buttonPrev->SetInteractable(isFree && pages.HasPrevious());
    buttonRefresh->SetInteractable(isFree);
    if (!isFree) list->SetMode(LoadingScrollerMode::Loading);
}

/// What this device has just seen may be missing in the server's list for a while. Older ones have their
/// place on a later page.
void BattleHistoryView::AddLocal(BattlePvPHistoriesData& firstPage) const {
    firstPage.MergeOld(*GameServerAPI::Store()->GetBattleHistories());
    auto& battles = firstPage.battles;
    while (pages.HasNext() && !battles.empty() && battles.back()->isLocal) battles.pop_back();
}

void BattleHistoryView::OnPageFetched(const ActionPtr& action) {
    ShowReading();
    const auto answer = action->error ? nullptr : BattlePvPHistoriesData::FromJson(action->answer);
    if (!answer)
        return list->SetMode(LoadingScrollerMode::Failed, action->error ? ErrorText(*action->error) : "");
    if (!isTower && !pages.HasPrevious()) AddLocal(*answer);
    const bool isOtherPage = std::exchange(shownPage, pages.GetPage()) != pages.GetPage();
    list->Show<MatchHistoryEntry>(answer->battles);
    if (isOtherPage && !answer->battles.empty()) list->JumpTo(0);
}
