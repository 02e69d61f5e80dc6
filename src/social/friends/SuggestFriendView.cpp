/*
 * Adds the state of the friendship to a player's row. It is worked out from the store both when
 * the row is filled and when FriendData changes, so a click on the add button only has to send the
 * change.
 */
#include "social/friends/SuggestFriendView.h"

#include "engine/core/Reflect.h"
#include "models/social/FriendData.h"
#include "social/friends/FriendChanges.h"
#include "store/GameServerAPI.h"
#include "ui/framework/Follow.h"

REFLECT(SuggestFriendView, PlayerView) {
    FIELDS(requestSent, friendAlready, buttonAddFriend);
    METHODS(OnClickAddFriend);
}

void SuggestFriendView::OnCreated() {
    PlayerView::OnCreated();
    Follow<FriendData>(this, &SuggestFriendView::UpdateFriendship);
}

void SuggestFriendView::Show(const std::string& player) {
    PlayerView::Show(player);
    UpdateFriendship();
}

void SuggestFriendView::UpdateFriendship() {
    const auto friends = GameServerAPI::Store()->GetFriends();
    const FriendEntry* entry = friends->Get(address);
    // An entry that is neither a friend nor a sent request hides all three objects.
    friendAlready->SetActive(entry && entry->IsFriend());
    requestSent->SetActive(entry && entry->IsSent());
    buttonAddFriend->SetActive(!entry);
}

void SuggestFriendView::OnClickAddFriend() {
    changes->Add(address);
}
