#include "social/profile/ProfileFriendship.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "models/social/FriendBlockedData.h"
#include "models/social/FriendData.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "store/actions/FriendActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

REFLECT(ProfileFriendship, Component) {
    FIELDS(buttonAddFriend, buttonRemoveFriend, buttonBlock, buttonUnblock);
    METHODS(OnClickAddFriend, OnClickRemoveFriend, OnClickBlock, OnClickUnblock);
}

namespace {

constexpr LocText::Text removeFriend{"locid.profile.friend.remove", "Remove friend"},
    removeRequest{"locid.profile.request.remove", "Remove request"},
    rejectRequest{"locid.profile.request.reject", "Reject request"};

ActionPtr ReadFriends() {
    return StoreActions::GetFriends(0, 200);
}

const FriendEntry* Find(const FriendData& friends, const std::string& user) {
    return friends.Get(Letters::Lower(user));
}

} // namespace

void ProfileFriendship::OnFirstFrame() {
    Follow<FriendData, FriendBlockedData>(this, &ProfileFriendship::Fill);
}

void ProfileFriendship::Setup(const std::string& user) {
    userId = user;
    const auto store = GameServerAPI::Store();
    if (store->GetFriends()->IsOutdated()) GameServerAPI::Dispatch(ReadFriends());
    if (store->GetBlockedFriends()->IsOutdated())
        GameServerAPI::Dispatch(StoreActions::GetBlockedFriends(0, 200));
    Fill();
}

void ProfileFriendship::Fill() {
    const auto store = GameServerAPI::Store();
    const auto friends = store->GetFriends();
    const FriendEntry* entry = Find(*friends, userId);
    const bool isMe = userId == store->GetLoginData()->userId;
    const bool isBlocked = store->GetBlockedFriends()->Contains(userId);
    const bool isAgreed = entry && entry->status != 0;
    const bool isTheirWish = entry && !isAgreed && !entry->isMineRequest;

    buttonAddFriend->GetObject()->SetActive(!isMe && !entry && !isBlocked);
    buttonRemoveFriend->GetObject()->SetActive(entry != nullptr);
    const LocText::Text& label = isAgreed ? removeFriend : isTheirWish ? rejectRequest : removeRequest;
    buttonRemoveFriend->GetComponentInChildren<Label>(true)->SetText(label());
    buttonBlock->GetObject()->SetActive(isTheirWish && !isBlocked);
    buttonUnblock->GetObject()->SetActive(isBlocked);
}

void ProfileFriendship::OnClickAddFriend() {
    Send(buttonAddFriend, StoreActions::AddFriend(userId), LocText::Success());
}

void ProfileFriendship::OnClickRemoveFriend() {
    const auto friends = GameServerAPI::Store()->GetFriends();
    const FriendEntry* entry = Find(*friends, userId);
    if (!entry || entry->status == 0) return Remove();
    static constexpr LocText::Text question{"locid.friend.confirm.remove", "Remove {N} from your friends?"};
    const auto answer = [this, user = userId](bool isSure) {
        if (isSure && user == userId) Remove();
    };
    UIManager::Instance()->ShowConfirmPopup(removeFriend(),
                                            question({GameProfileStateCache::GetProfileNameSync(userId)}),
                                            {this, answer}, {.confirmText = removeFriend()});
}

void ProfileFriendship::Remove() {
    static constexpr LocText::Text removed{"locid.profile.removed", "Removed"};
    Send(buttonRemoveFriend, StoreActions::RemoveFriend(userId), removed());
}

void ProfileFriendship::OnClickBlock() {
    static constexpr LocText::Text blocked{"locid.profile.blocked", "Blocked"};
    Send(buttonBlock, StoreActions::BlockFriend(userId), blocked());
}

void ProfileFriendship::OnClickUnblock() {
    static constexpr LocText::Text unblocked{"locid.profile.unblocked", "Unblocked"};
    Send(buttonUnblock, StoreActions::UnblockFriend(userId), unblocked());
}

void ProfileFriendship::Send(Button* button, const ActionPtr& action, const std::string& done) {
    if (Clock::RealTime() < calmUntil) return;
    const auto finish = [this, done] {
        constexpr double calm = 0.5;
        calmUntil = Clock::RealTime() + calm;
        ToastHelper::Show(done);
    };
    change.Send({action}, {this, finish}, {.reread = ReadFriends, .button = button});
}
