/*
 * Offers the friendship actions that fit the relation between the player and one other user. Fill
 * derives it from the friend list, the blocked list and the login data, and runs again when either
 * list changes or FriendChanges reports that a request has started or ended. Clicks just go to
 * FriendChanges; the buttons change through those notifications.
 */
#include "social/profile/ProfileFriendship.h"

#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "models/social/FriendBlockedData.h"
#include "models/social/FriendData.h"
#include "social/friends/FriendChanges.h"
#include "store/GameServerAPI.h"
#include "store/actions/FriendActions.h"
#include "ui/framework/Follow.h"

REFLECT(ProfileFriendship, Component) {
    FIELDS(buttonAddFriend, buttonRemoveFriend, buttonBlock, buttonUnblock, waiting);
    METHODS(OnClickAddFriend, OnClickRemoveFriend, OnClickBlock, OnClickUnblock);
}

void ProfileFriendship::OnCreated() {
    // A parent must hold a FriendChanges, and this has to run before Setup, because Fill asks
    // `changes` whether the user is busy.
    changes = GetComponentInParents<FriendChanges>();
    changes->onBusyChanged.Add(this, &ProfileFriendship::Fill);
    Follow<FriendData, FriendBlockedData>(this, &ProfileFriendship::Fill);
}

void ProfileFriendship::Setup(const std::string& user) {
    userId = Letters::Lower(user); // FriendData uses lower case
    const auto store = GameServerAPI::Store();
    // Lists that are still current aren't requested again. Answers arrive through Follow, so the
    // buttons start from what is known now.
    if (store->GetFriends()->IsOutdated())
        GameServerAPI::Dispatch(StoreActions::GetFriends(0, StoreActions::MaxFriends));
    if (store->GetBlockedFriends()->IsOutdated())
        GameServerAPI::Dispatch(StoreActions::GetBlockedFriends(0, StoreActions::MaxFriends));
    Fill();
}

void ProfileFriendship::Fill() {
    const auto store = GameServerAPI::Store();
    const auto friends = store->GetFriends();
    const FriendEntry* entry = friends->Get(userId);
    const bool isBlocked = store->GetBlockedFriends()->Contains(userId);
    const bool isReceivedRequest = entry && entry->IsReceivedRequest();
    const bool isSentRequest = entry && entry->IsSent();
    const bool isBusy = changes->IsBusy(userId);
    // While a change for this user is running, all four buttons are hidden and `waiting` takes
    // their place, so no second action can be started from here.
    const auto offer = [isBusy](const Ref<Button>& button, bool isPossible) {
        button->GetObject()->SetActive(isPossible && !isBusy);
    };
    // A stranger gets the add button alone, a friend who isn't blocked just the remove button. A
    // received request offers removing and blocking, and a blocked user without an entry can only
    // be unblocked.
    offer(buttonAddFriend, !entry && !isBlocked && !store->GetLoginData()->IsMe(userId));
    offer(buttonRemoveFriend, entry != nullptr);
    offer(buttonBlock, isReceivedRequest && !isBlocked);
    offer(buttonUnblock, isBlocked);
    waiting->SetActive(isBusy);

    static constexpr LocText::Text removeFriend{"locid.profile.friend.remove", "Remove friend"},
        removeRequest{"locid.profile.request.remove", "Remove request"},
        rejectRequest{"locid.profile.request.reject", "Reject request"};
    // One button covers three cases. An entry that is neither a sent nor a received request is a
    // friend and keeps this first caption.
    LocText::Text caption = removeFriend;
    if (isReceivedRequest) caption = rejectRequest;
    if (isSentRequest) caption = removeRequest;
    Inside<Label>(*buttonRemoveFriend).SetText(caption());
}

void ProfileFriendship::OnClickAddFriend() {
    changes->Add(userId);
}
void ProfileFriendship::OnClickRemoveFriend() {
    changes->Remove(userId);
}
void ProfileFriendship::OnClickBlock() {
    changes->Block(userId);
}
void ProfileFriendship::OnClickUnblock() {
    changes->Unblock(userId);
}
