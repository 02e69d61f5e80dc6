#pragma once

#include <string>

class World;

namespace Friends {

/// Both have agreed to it.
bool Are(World& world, const std::string& player, const std::string& other);

} // namespace Friends
