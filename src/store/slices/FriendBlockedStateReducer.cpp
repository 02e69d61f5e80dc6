/*
 * Replaces the blocked list with a full answer, or applies a block or unblock to a copy at once.
 * Such local edits clear the time stamp, so the list shows the change but still counts as
 * outdated.
 */
#include "store/slices/FriendBlockedStateReducer.h"

#include "app/util/CommonExtensions.h"

SLICE(FriendBlockedStateReducer, GetBlockedFriends);

FriendBlockedStateReducer::Value FriendBlockedStateReducer::Next(const Value& old, StoreAction& action) {
    std::shared_ptr<FriendBlockedData> next;
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::GetBlockedFriends:
        next = FriendBlockedData::FromJson(action.answer);
        if (!next) return old;
        next->updatedAt = Date::Now();
        // Returns here, because the code after the switch would clear the new time stamp.
        return next;
    case StoreActionType::BlockFriend:
        next = std::make_shared<FriendBlockedData>(*old);
        CommonExtensions::AddIfNotExist(next->entries, action.Get<std::string>("friendAddress"));
        break;
    case StoreActionType::UnblockFriend:
        next = std::make_shared<FriendBlockedData>(*old);
        std::erase(next->entries, action.Get<std::string>("friendAddress"));
        break;
    default:
        return old;
    }
    next->updatedAt = {}; // marks the list as outdated
    return next;
}
