#pragma once

#include <string>

class World;

namespace Friends {

/// Both have agreed to it.
bool Are(World& world, const std::string& player, const std::string& other);
/// The first asks the second, who may agree at once.
void Add(World& world, const std::string& player, const std::string& other, bool agrees);

} // namespace Friends
