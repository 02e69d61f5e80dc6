#pragma once

#include "store/StoreAction.h"

#include <string>

// Friends and blocked players
namespace StoreActions {

/// Page size for friends and for blocked players. Each response replaces the whole list, so always
/// request this many.
constexpr int MaxFriends = 200;

ActionPtr GetFriends(int offset, int limit);
/// Sends a friend request.
ActionPtr AddFriend(const std::string& friendID);
ActionPtr AcceptFriend(const std::string& friendID);
/// Ends a friendship, or withdraws or declines a friend request.
ActionPtr RemoveFriend(const std::string& friendID);

ActionPtr GetBlockedFriends(int offset, int limit);
ActionPtr BlockFriend(const std::string& friendID);
ActionPtr UnblockFriend(const std::string& friendID);

} // namespace StoreActions
