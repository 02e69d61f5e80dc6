#pragma once

#include <string>

class World;

namespace Friends {

bool AreFriends(World& world, const std::string& player, const std::string& other);
/// Sends a friend request. If `other` has already sent one to `player`, they become friends.
void Request(World& world, const std::string& player, const std::string& other);

} // namespace Friends
