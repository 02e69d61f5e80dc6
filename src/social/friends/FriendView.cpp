/*
 * Fills a row for a friend or a pending request and passes its clicks on to FriendChanges, a popup
 * or the battle viewer. The row doesn't listen for state changes itself: FriendListView fills its
 * list again when they come, and Show then reads the states anew.
 */
#include "social/friends/FriendView.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "config/TextKeys.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/battle/IPlayerStateClient.h"
#include "social/friends/FriendChanges.h"
#include "ui/framework/UIManager.h"
#include "ui/people/LiveBattle.h"
#include "ui/widgets/choices/RowMenu.h"

REFLECT(FriendView, PlayerView) {
    OPTIONAL(objOnline, objOffline, textOnline, buttonChallenge, buttonWatch, contextMenu);
    METHODS(OnClick, OnClickAccept, OnClickReject, OnClickBlock, OnClickChallenge, OnClickWatch);
}

void FriendView::Show(const FriendEntry& entry) {
    // Has to come first, since it sets the address that the menu and UpdateOnlineState use.
    PlayerView::Show(entry.clientId);
    if (contextMenu) contextMenu->OnRowFilled(this, address);
    isFriend = entry.IsFriend();
    UpdateOnlineState();
}

/// Shows what a friend is doing. The states of other players aren't known.
void FriendView::UpdateOnlineState() {
    const IPlayerStateClient& client = *Locator<IPlayerStateClient>::Instance();
    // All three flags start from isFriend, so a pending request shows as offline with neither
    // button.
    const bool isOnline = isFriend && client.IsPlayerOnline(address);
    const bool isBattling = isFriend && client.IsPlayerInPvPBattle(address);
    const bool isFree = isOnline && !isBattling && client.IsPlayerAvailable(address);
    CommonExtensions::SetActive(objOnline, isOnline);
    CommonExtensions::SetActive(objOffline, !isOnline);
    CommonExtensions::SetActive(buttonChallenge, isFree);
    CommonExtensions::SetActive(buttonWatch, isBattling);

    using namespace TextKeys::Friend;
    // The cases run from special to general. A friend who is online but neither battling nor
    // available counts as playing, with no button. One who lost the connection during a battle has
    // isOnline false and isBattling true, so the row shows the offline object, the watch button
    // and the text for playing.
    const char* state = Offline;
    if (!isFriend) {
        state = Pending;
    } else if (isFree) {
        state = Online;
    } else if (isOnline || isBattling) { // a battle goes on without a connection
        state = Playing;
    }
    CommonExtensions::SetText(textOnline, LocText::Get(state));
}

void FriendView::OnClick() {
    // Remove serves both cases: it ends a friendship or takes back a request, so only the label
    // differs.
    const char* remove = isFriend ? "locid.remove" : "locid.challenge.takeback";
    contextMenu->Open(this, address,
                      {{LocText::Get("locid.friends.profile"), &PlayerView::OpenProfile},
                       {LocText::Get(remove), {changes.Get(), &FriendChanges::Remove}}});
}

void FriendView::OnClickAccept() {
    changes->Accept(address);
}
void FriendView::OnClickReject() {
    changes->Reject(address);
}
void FriendView::OnClickBlock() {
    changes->Block(address);
}

void FriendView::OnClickChallenge() {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-friend-challenge"));
    UIManager::Instance()->Show(ViewNames::ChallengeFriendPopup,
                                {.initData = address, .tapFaderToClose = false});
}

void FriendView::OnClickWatch() {
    LiveBattle::Watch(address);
}
