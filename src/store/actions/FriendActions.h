#pragma once

#include "store/StoreAction.h"

#include <string>

// The player's friends, and those who shall stay away.
namespace StoreActions {

/// Each answer takes the place of the list that was known, so whoever reads friends or blocked players asks
/// for as many.
constexpr int MaxFriends = 200;

ActionPtr GetFriends(int offset, int limit);
/// Asks somebody to be a friend.
ActionPtr AddFriend(const std::string& friendID);
ActionPtr AcceptFriend(const std::string& friendID);
/// Ends a friendship, or a request that either side has made.
ActionPtr RemoveFriend(const std::string& friendID);

ActionPtr GetBlockedFriends(int offset, int limit);
ActionPtr BlockFriend(const std::string& friendID);
ActionPtr UnblockFriend(const std::string& friendID);

} // namespace StoreActions
