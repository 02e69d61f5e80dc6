/*
 * Builds the requests for the player's friends and blocked players. FriendsAction supplies the
 * shared address, and each function adds its subpath, HTTP method, body and parameters. The
 * requests that load or change friends are followed by a Persist step for FriendStateReducer,
 * while the three about blocked players end without one.
 */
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

// The subpath is appended as it is, so it has to bring its own separator: "/" for a deeper path,
// "?" for a query, or nothing at all to address the list itself.
static ServerAction FriendsAction(Type type, const std::string& subpath) {
    return ServerAction(type, EnvironmentConfig::MatchMakerPrefix + "/players/me/friends" + subpath);
}

ActionPtr GetFriends(int offset, int limit) {
    return FriendsAction(Type::GetFriends, fmt::format("?offset={}&limit={}", offset, limit))
        .Then(Persist<FriendStateReducer>());
}

// The server's body calls the id `friendID`, but the action's parameter is `friendAddress`, as in
// the other changes here. Keep both names.
ActionPtr AddFriend(const std::string& friendID) {
    return FriendsAction(Type::AddFriend, "")
        .Post({{"friendID", friendID}})
        .With("friendAddress", friendID)
        .Then(Persist<FriendStateReducer>());
}

ActionPtr AcceptFriend(const std::string& friendID) {
    return FriendsAction(Type::AcceptFriend, Address::Fill("/{}", {friendID}))
        .Put()
        .PlainSuccessSuffices()
        .With("friendAddress", friendID)
        .Then(Persist<FriendStateReducer>());
}

ActionPtr RemoveFriend(const std::string& friendID) {
    return FriendsAction(Type::RemoveFriend, Address::Fill("/{}", {friendID}))
        .Delete()
        .PlainSuccessSuffices()
        .With("friendAddress", friendID)
        .Then(Persist<FriendStateReducer>());
}

// Blocked players have their own list under "/block", which is paged like the friends.
ActionPtr GetBlockedFriends(int offset, int limit) {
    return FriendsAction(Type::GetBlockedFriends, fmt::format("/block?offset={}&limit={}", offset, limit));
}

ActionPtr BlockFriend(const std::string& friendID) {
    return FriendsAction(Type::BlockFriend, "/block")
        .Post({{"blockID", friendID}})
        .PlainSuccessSuffices()
        .With("friendAddress", friendID);
}

ActionPtr UnblockFriend(const std::string& friendID) {
    return FriendsAction(Type::UnblockFriend, Address::Fill("/unblock/{}", {friendID}))
        .Delete()
        .PlainSuccessSuffices()
        .With("friendAddress", friendID);
}

} // namespace StoreActions
