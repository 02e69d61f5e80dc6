#pragma once

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace Towers {

/// Refuses floors and difficulties that the player hasn't opened yet.
void CheckTicket(World& world, const std::string& player, const boost::json::object& options);

/// Builds so many more floors upon the first tower, for /practice/fill.
void AddFloors(World& world, int count);

} // namespace Towers
