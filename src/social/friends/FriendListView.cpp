/*
 * Keeps a list of friends and sent requests in step with the store. Loading and drawing are
 * separate: a request's callback only records flags and schedules a fill, and the follower then
 * calls Show, which reads the entries from the store again. RefreshRoutine and
 * OnOnlineUsersChanged start requests by themselves, and Refresh does so for the player. IsListed,
 * GetTitle and Show are virtual, so a derived list changes what appears without touching the
 * loading.
 */
#include "social/friends/FriendListView.h"

#include "app/HomeEvents.h"
#include "app/kit/Locator.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "models/battle/IPlayerStateClient.h"
#include "social/friends/FriendChanges.h"
#include "social/friends/FriendView.h"
#include "store/GameServerAPI.h"
#include "store/actions/FriendActions.h"
#include "ui/framework/Follow.h"
#include "ui/loading/EntryList.h"
#include "ui/people/UserTierView.h"

REFLECT(FriendListView, Component) {
    FIELDS(textTotal, list);
    METHODS(Refresh);
}

void FriendListView::OnFirstFrame() {
    // Show is virtual, so an override such as RequestFriendListView's runs here too.
    follower = Follow<FriendData>(this, &FriendListView::Show);
    HomeEvents::AddListener(HomeEventId::OnOnlineUsersChanged, this, &FriendListView::OnOnlineUsersChanged);
}

void FriendListView::OnEnabled() {
    // Starting over makes an empty list count as loading until an answer comes. isLoading is left
    // alone: if a request is still running, RequestFriends sends no second one, and the answer to
    // the first sets hasLoaded.
    hasLoaded = false;
    hasFailed = false;
    ScheduleFill();
    FetchTiers();
    StartRoutine(RefreshRoutine());
}

void FriendListView::ScheduleFill() const {
    if (follower) follower->ScheduleFill(); // otherwise OnFirstFrame will fill it
}

Routine FriendListView::RefreshRoutine() {
    RequestFriends();
    for (;;) {
        co_await Seconds(2);
        if (GameServerAPI::Store()->GetFriends()->IsOutdated()) RequestFriends();
    }
}

void FriendListView::RequestFriends() {
    // A call during a running request is dropped, not queued.
    if (isLoading) return;
    isLoading = true;
    GameServerAPI::Dispatch(StoreActions::GetFriends(0, StoreActions::MaxFriends),
                            {this, &FriendListView::OnFriendsLoaded});
}

void FriendListView::OnFriendsLoaded(const ActionPtr& action) {
    isLoading = false;
    hasFailed = action->error.has_value();
    if (!hasFailed) hasLoaded = true;
    if (hasLoaded) FetchTiers(); // even after a failure, since the known friends stay in the list
    // With friends on show, a failed request from the routine changes nothing here, as the player
    // didn't ask for it.
    if (isManualRefresh && hasFailed) list->SetMode(LoadingScrollerMode::Failed);
    isManualRefresh = false;
    ScheduleFill();
}

void FriendListView::Refresh() {
    hasFailed = false;
    // Set before RequestFriends, so that if a request is already running, its failure counts as
    // the player's own.
    isManualRefresh = true;
    ScheduleFill();
    RequestFriends();
}

void FriendListView::Show() {
    std::vector<FriendEntry> entries = GetListedEntries();
    // Read before the entries are moved away.
    const bool isEmpty = entries.empty();
    list->Show<FriendView>(std::move(entries));
    // An empty list can mean three things. Once hasLoaded is set, it really is empty and the list
    // keeps its own mode; before that, it has either failed or is still loading.
    if (isEmpty && !hasLoaded)
        list->SetMode(hasFailed ? LoadingScrollerMode::Failed : LoadingScrollerMode::Loading);
    textTotal->SetText(GetTitle()({list->GetCountText()}));
}

std::vector<FriendEntry> FriendListView::GetListedEntries() const {
    std::vector<FriendEntry> entries = GameServerAPI::Store()->GetFriends()->entries;
    // Filters the copy before cutting it, so that entries hidden by IsListed don't use up places
    // under the limit.
    std::erase_if(entries, [this](const FriendEntry& entry) { return !IsListed(entry); });
    if (entries.size() > FriendChanges::MaxShown) entries.resize(FriendChanges::MaxShown);
    return entries;
}

void FriendListView::FetchTiers() const {
    std::vector<std::string> players;
    for (const FriendEntry& entry : GetListedEntries()) players.push_back(entry.clientId);
    UserTierView::Fetch(std::move(players));
}

bool FriendListView::IsListed(const FriendEntry& entry) const {
    return entry.IsFriend() || entry.isMineRequest;
}

const LocText::Text& FriendListView::GetTitle() const {
    static constexpr LocText::Text title{"locid.friends.total", "Friends <color=accent-dark>({N})</color>"};
    return title;
}

void FriendListView::OnOnlineUsersChanged() {
    ScheduleFill();
    // Only friends have a state. If a player with a pending request has one, the request was accepted.
    const IPlayerStateClient& client = *Locator<IPlayerStateClient>::Instance();
    const auto hasAccepted = [&](const FriendEntry& entry) {
        return entry.IsSent() && client.GetFriendState(entry.clientId);
    };
    // The store still has the entry as sent, so only a new request can turn it into a friend.
    // Until that answer arrives, isLoading keeps further events from sending more.
    if (std::ranges::any_of(GameServerAPI::Store()->GetFriends()->entries, hasAccepted)) RequestFriends();
}
