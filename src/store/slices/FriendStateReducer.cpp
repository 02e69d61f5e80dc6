/*
 * Maintains the friend list from full answers and from single changes. A full answer replaces the
 * list and gets a current time stamp. Adding, accepting, removing or blocking edits a copy instead
 * and clears the stamp, so the change shows at once while the list counts as outdated.
 */
#include "store/slices/FriendStateReducer.h"

#include "app/util/CommonExtensions.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"

SLICE(FriendStateReducer, GetFriends);

/// Completes the answer to a friend request or its acceptance, which may contain only a part
/// of the friendship.
static Json ReadChange(const StoreAction& action, const std::string& me) {
    const auto other = action.Get<std::string>("friendAddress");
    constexpr int requested = 0;
    constexpr int accepted = 1;
    const bool isNew = action.Is(StoreActionType::AddFriend);
    // For AddFriend, the sender is the player and the status is 0; for AcceptFriend, the sender is
    // the other player and the status is 1.
    Json friendship{{"clientID_1", me},
                    {"clientID_2", other},
                    {"fromClientID", isNew ? me : other},
                    {"friendStatus", isNew ? requested : accepted}};
    // What the answer contains replaces these assumptions.
    for (const auto& [key, value] : action.answer.Members()) {
        // A null in the answer must not erase an assumed value.
        if (!value.IsNull()) friendship.Set(key, value);
    }
    return friendship;
}

FriendStateReducer::Value FriendStateReducer::Next(const Value& old, StoreAction& action) {
    const std::string& me = GameServerAPI::Store()->GetLoginData()->userId;
    std::shared_ptr<FriendData> next;
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::GetFriends:
        next = FriendData::FromJson(action.answer, me);
        if (!next) return old;
        next->updatedAt = Date::Now();
        return next;
    case StoreActionType::AddFriend:
    case StoreActionType::AcceptFriend: {
        const auto entry = FriendEntry::FromJson(ReadChange(action, me), me);
        if (!entry) return old;
        next = std::make_shared<FriendData>(*old);
        CommonExtensions::Upsert(next->entries, *entry, &FriendEntry::clientId);
        break;
    }
    case StoreActionType::RemoveFriend:
    // Blocking also ends the friendship; FriendBlockedStateReducer handles the same action for its
    // own list.
    case StoreActionType::BlockFriend:
        next = std::make_shared<FriendData>(*old);
        next->RemoveAddress(action.Get<std::string>("friendAddress"));
        break;
    default:
        return old;
    }
    next->updatedAt = {}; // marks the list as outdated
    return next;
}
