/*
 * Ties the battle history to replays, friends and the views for watching other battles. When a row
 * emits OnReplayBattle with a battle's uuid, the listener registered in the first frame passes it
 * to BattleReplayController, so the rows don't need to know the controller. The friends are
 * requested here once for all rows, and only if the stored list is outdated.
 */
#include "home/history/HomeMatchHistoryView.h"

#include "app/HomeEvents.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "battle/replay/BattleReplayController.h"
#include "config/ViewNames.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "home/history/BattleHistoryView.h"
#include "models/social/FriendData.h"
#include "store/GameServerAPI.h"
#include "store/actions/FriendActions.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/choices/TabPages.h"

REFLECT(HomeMatchHistoryView, BaseUIView) {
    METHODS(OnViewCustomButtonClicked, OnWatchPlayersClicked);
}

void HomeMatchHistoryView::OnFirstFrame() {
    HomeEvents::AddListener<std::string>(HomeEventId::OnReplayBattle, this,
                                         &BattleReplayController::OfferReplay);
    // Rows offer to send a friend request to opponents who aren't friends yet.
    if (GameServerAPI::Store()->GetFriends()->IsOutdated())
        GameServerAPI::Dispatch(StoreActions::GetFriends(0, StoreActions::MaxFriends));
}

void HomeMatchHistoryView::OnRefresh() {
    // If the open tab holds another kind of page, the cast gives null and there's nothing to
    // fetch.
    if (auto* page = dynamic_cast<BattleHistoryView*>(Inside<TabPages>(*this).GetPage())) page->FetchPage();
}

void HomeMatchHistoryView::OnViewCustomButtonClicked() {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-match-custom"));
    UIManager::Instance()->Show(ViewNames::InputBattleView);
}

void HomeMatchHistoryView::OnWatchPlayersClicked() {
    UIManager::Instance()->Show(ViewNames::DirectConnectPlayers);
}
