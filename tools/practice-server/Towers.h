#pragma once

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace Towers {

/// Throws if the player hasn't unlocked the floor and difficulty yet.
void CheckTicket(World& world, const std::string& player, const boost::json::object& options);

/// Adds this many floors to the first tower, for `/practice/fill`.
void AddFloors(World& world, int count);

} // namespace Towers
