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
    follower = Follow<FriendData>(this, &FriendListView::Show);
    HomeEvents::AddListener(HomeEventId::OnOnlineUsersChanged, this, &FriendListView::OnOnlineUsersChanged);
}

void FriendListView::OnEnabled() {
    isKnown = hasFailed = false;
    FillSoon();
    FetchTiers();
    StartRoutine(RefreshRoutine());
}

void FriendListView::FillSoon() const {
    if (follower) follower->FillSoon(); // else the first frame is still to come
}

Routine FriendListView::RefreshRoutine() {
    Read();
    for (;;) {
        co_await Seconds(2);
        if (GameServerAPI::Store()->GetFriends()->IsOutdated()) Read();
    }
}

void FriendListView::Read() {
    if (std::exchange(isReading, true)) return;
    GameServerAPI::Dispatch(StoreActions::GetFriends(0, StoreActions::MaxFriends),
                            {this, &FriendListView::OnRead});
}

void FriendListView::OnRead(const ActionPtr& action) {
    isReading = false;
    hasFailed = action->error.has_value();
    isKnown |= !hasFailed;
    if (isKnown) FetchTiers();
    if (std::exchange(isAsked, false) && hasFailed) list->SetMode(LoadingScrollerMode::Failed);
    FillSoon();
}

void FriendListView::Refresh() {
    hasFailed = false;
    isAsked = true;
    FillSoon();
    Read();
}

void FriendListView::Show() {
    std::vector<FriendEntry> entries = GetListed();
    const bool isEmpty = entries.empty();
    list->Show<FriendView>(std::move(entries));
    if (isEmpty && !isKnown)
        list->SetMode(hasFailed ? LoadingScrollerMode::Failed : LoadingScrollerMode::Loading);
    textTotal->SetText(GetTitle()({list->GetCountText()}));
}

std::vector<FriendEntry> FriendListView::GetListed() const {
    std::vector<FriendEntry> entries = GameServerAPI::Store()->GetFriends()->entries;
    std::erase_if(entries, [this](const FriendEntry& entry) { return !IsListed(entry); });
    if (entries.size() > FriendChanges::MaxShown) entries.resize(FriendChanges::MaxShown);
    return entries;
}

void FriendListView::FetchTiers() const {
    std::vector<std::string> players;
    for (const FriendEntry& entry : GetListed()) players.push_back(entry.clientId);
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
    FillSoon();
    // Only friends tell what they are doing: who does so has said yes.
    const IPlayerStateClient& client = *Locator<IPlayerStateClient>::Instance();
    const auto hasAgreed = [&](const FriendEntry& entry) {
        return entry.IsSent() && client.GetFriendState(entry.clientId);
    };
    if (std::ranges::any_of(GameServerAPI::Store()->GetFriends()->entries, hasAgreed)) Read();
}
