/*
 * Shows the blocked players from the store, cut to a maximum, with a count in the title. Show runs
 * when the data changes and is also the callback of each read; OnBeforeShow starts a read only if
 * the data is outdated.
 */
#include "social/friends/BlockListView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/social/FriendBlockedData.h"
#include "social/friends/FriendChanges.h"
#include "social/friends/PlayerView.h"
#include "store/GameServerAPI.h"
#include "store/actions/FriendActions.h"
#include "ui/framework/Follow.h"
#include "ui/loading/EntryList.h"
#include "ui/people/UserTierView.h"

REFLECT(BlockListView, BaseUIView) {
    FIELDS(textTotal, list);
    METHODS(OnRefresh);
}

void BlockListView::OnFirstFrame() {
    Follow<FriendBlockedData>(this, &BlockListView::Show);
}

void BlockListView::OnBeforeShow(const Any&) {
    if (GameServerAPI::Store()->GetBlockedFriends()->IsOutdated()) OnRefresh();
}

void BlockListView::Show() {
    // This is a copy because it is cut below: of 35 blocked players, 20 are listed and the store
    // keeps all 35.
    std::vector<std::string> players = GameServerAPI::Store()->GetBlockedFriends()->entries;
    if (players.size() > FriendChanges::MaxShown) players.resize(FriendChanges::MaxShown);
    UserTierView::Fetch(players);
    list->Show<PlayerView>(players);
    static constexpr LocText::Text title{"locid.friends.blocked.total",
                                         "Block list <color=accent-dark>({N})</color>"};
    // The count comes from the list, so this has to follow list->Show.
    textTotal->SetText(title({list->GetCountText()}));
}

void BlockListView::OnRefresh() {
    list->Read({StoreActions::GetBlockedFriends(0, StoreActions::MaxFriends)}, {this, &BlockListView::Show});
}
