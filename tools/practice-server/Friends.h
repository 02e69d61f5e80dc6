#pragma once

#include <string>

class World;

namespace Friends {

/// Both have agreed to it.
bool AreFriends(World& world, const std::string& player, const std::string& other);
/// Once both have asked each other, they are friends.
void Request(World& world, const std::string& player, const std::string& other);

} // namespace Friends
