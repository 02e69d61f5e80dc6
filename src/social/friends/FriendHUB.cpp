/*
 * Runs the friends page: it shows the player's address and the number of received requests, polls
 * the friends' online states and finds players by address. The badge follows the friend data.
 * Online states are requested by a routine and by refreshes, which share lastUpdateOnline. A
 * search tries the loaded profiles first and asks the server only without a match, then repeats
 * the same lookup when the answer arrives.
 */
#include "social/friends/FriendHUB.h"

#include "app/kit/Locator.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonUtil.h"
#include "app/util/FormatUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/GameProfilesData.h"
#include "models/LoginData.h"
#include "models/battle/IPlayerStateClient.h"
#include "models/social/FriendData.h"
#include "social/friends/FriendChanges.h"
#include "social/friends/FriendListView.h"
#include "social/friends/PlayerView.h"
#include "social/friends/SuggestFriendListView.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/choices/AlertNumberController.h"

#include <algorithm>

REFLECT(FriendHUB, BaseUIView) {
    FIELDS(badgeRequest, textAddress, inputSearch, buttonClear);
    METHODS(OnClickCopy, OnClickBlockList, OnSearchChanged, OnClickClear, OnSearch);
}

void FriendHUB::OnFirstFrame() {
    Follow<FriendData>(this, &FriendHUB::FillData);
    // Clears the search when the player changes, so the next one doesn't find the earlier text.
    SignalHub::Bind<PlayerChangedSignal>(this, [this] { OnClickClear(); });
}

void FriendHUB::OnEnabled() {
    StartRoutine(RefreshOnlineRoutine());
}

void FriendHUB::OnBeforeShow(const Any&) {
    textAddress->SetText(GameServerAPI::Store()->GetLoginData()->GetDisplayAddress());
    // Brings the clear button in line with text left from an earlier visit.
    OnSearchChanged();
}

void FriendHUB::FillData() {
    const auto& entries = GameServerAPI::Store()->GetFriends()->entries;
    // Counts no more requests than the page lists.
    const auto requests =
        static_cast<std::size_t>(std::ranges::count_if(entries, &FriendEntry::IsReceivedRequest));
    // std::min needs two values of one type, hence the cast above. With 27 requests and a limit of
    // 20, the badge shows 20.
    badgeRequest->SetNumber(static_cast<int>(std::min(requests, FriendChanges::MaxShown)));
}

void FriendHUB::OnRefresh() {
    RequestOnlineStates();
    for (auto* list : GetComponentsInChildren<FriendListView>()) list->Refresh();
    for (auto* list : GetComponentsInChildren<SuggestFriendListView>()) list->Refresh();
}

void FriendHUB::RequestOnlineStates() {
    IPlayerStateClient& client = *Locator<IPlayerStateClient>::Instance();
    // In any other state nothing is requested and lastUpdateOnline stays as it is, so the routine
    // tries again a second later.
    if (client.GetStateType() != MatchMakingStateType::Idle) return;
    lastUpdateOnline = Clock::RealTime();
    client.ForceCheckFriendStates();
}

Routine FriendHUB::RefreshOnlineRoutine() {
    for (;;) {
        // The interval counts from the last request, so one made by OnRefresh also puts off the
        // next poll.
        if (Clock::RealTime() - lastUpdateOnline > onlinePollInterval) RequestOnlineStates();
        co_await Seconds(1);
    }
}

void FriendHUB::OnClickCopy() {
    CommonUtil::CopyToClipboard(GameServerAPI::Store()->GetLoginData()->GetDisplayAddress());
    ToastHelper::Show(LocText::Get("locid.friends.copied", "Address copied!"));
}

void FriendHUB::OnClickBlockList() {
    UIManager::Instance()->Show(ViewNames::BlockList);
}

// The search

void FriendHUB::OnSearchChanged() {
    buttonClear->SetActive(!inputSearch->GetText().empty());
}

void FriendHUB::OnClickClear() {
    inputSearch->SetText("");
}

void FriendHUB::ShowError(const std::string& problem) {
    UIManager::Instance()->ShowMessagePopup(LocText::Error(), problem);
}

/// Returns null if the profile isn't loaded.
static GameProfilesData::Profile FindProfile(const std::string& address) {
    const auto profiles = GameServerAPI::Store()->GetGameProfiles();
    const auto byWallet = profiles->FindByActiveAddress(address);
    // Lists of friends show ids, so players may search for one.
    return byWallet ? byWallet : profiles->Get(address);
}

void FriendHUB::OnSearch() {
    // Surrounding spaces and capitals are removed before the check and the lookup. Blank input
    // ends the search without a message.
    const std::string address = Letters::Lower(std::string(Letters::Trim(inputSearch->GetText())));
    if (address.empty()) return;
    if (!FormatUtil::IsAddress(address))
        return ShowError(LocText::Get("locid.friends.address.wrong", "Invalid address!"));
    const auto known = FindProfile(address);
    if (known) return PlayerView::OpenProfile(known->clientID);
    const std::string tag = GetViewProperty().Name;
    const auto onAnswer = [this, tag, address](const ActionPtr& action) {
        // Comes before the returns below, so that each outcome ends the loading sign.
        UIManager::Instance()->HideLoading(tag);
        // An answer to a request of the previous player is dropped without a message.
        if (action->isOfEarlierPlayer) return;
        // Looks in the store again instead of reading the response. Without a match, the player
        // sees the action's error or, if there is none, that nothing was found.
        const auto found = FindProfile(address);
        if (!found)
            return ShowError(action->error ? ErrorText(*action->error)
                                           : LocText::Get("locid.friends.notfound", "Not found!"));
        // Don't cover a page that a link has opened meanwhile. The next search finds the profile at once.
        if (IsActive()) PlayerView::OpenProfile(found->clientID);
    };
    // The sign is shown before the request goes out; an answer within Dispatch would otherwise
    // hide it too early.
    UIManager::Instance()->ShowLoading(tag);
    GameServerAPI::Dispatch(StoreActions::GetGameProfileByAddress(address), {this, onAnswer});
}
