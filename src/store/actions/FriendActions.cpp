#include "store/actions/FriendActions.h"

#include "config/EnvironmentConfig.h"
#include "engine/net/Address.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActionType.h"
#include "store/actions/StoreActions.h"
#include "store/slices/FriendStateReducer.h"

#include <fmt/format.h>

namespace StoreActions {

using Type = StoreActionType;

static ServerAction AboutFriends(Type type, const std::string& rest) {
    return ServerAction(type, EnvironmentConfig::MatchMakerPrefix + "/players/me/friends" + rest);
}

ActionPtr GetFriends(int offset, int limit) {
    return AboutFriends(Type::GetFriends, fmt::format("?offset={}&limit={}", offset, limit))
        .Then(Persist<FriendStateReducer>());
}

ActionPtr AddFriend(const std::string& friendID) {
    return AboutFriends(Type::AddFriend, "")
        .Post({{"friendID", friendID}})
        .With("friendAddress", friendID)
        .Then(Persist<FriendStateReducer>());
}

ActionPtr AcceptFriend(const std::string& friendID) {
    return AboutFriends(Type::AcceptFriend, Address::Fill("/{}", {friendID}))
        .Put()
        .FollowsFromRequest()
        .With("friendAddress", friendID)
        .Then(Persist<FriendStateReducer>());
}

ActionPtr RemoveFriend(const std::string& friendID) {
    return AboutFriends(Type::RemoveFriend, Address::Fill("/{}", {friendID}))
        .Delete()
        .FollowsFromRequest()
        .With("friendAddress", friendID)
        .Then(Persist<FriendStateReducer>());
}

ActionPtr GetBlockedFriends(int offset, int limit) {
    return AboutFriends(Type::GetBlockedFriends, fmt::format("/block?offset={}&limit={}", offset, limit));
}

ActionPtr BlockFriend(const std::string& friendID) {
    return AboutFriends(Type::BlockFriend, "/block")
        .Post({{"blockID", friendID}})
        .FollowsFromRequest()
        .With("friendAddress", friendID);
}

ActionPtr UnblockFriend(const std::string& friendID) {
    return AboutFriends(Type::UnblockFriend, Address::Fill("/unblock/{}", {friendID}))
        .Delete()
        .FollowsFromRequest()
        .With("friendAddress", friendID);
}

} // namespace StoreActions
