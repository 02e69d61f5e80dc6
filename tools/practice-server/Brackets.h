#pragma once

#include <boost/json/fwd.hpp>

#include <string>
#include <vector>

class World;

namespace json = boost::json;

/// The tournaments of the bracket service. While a player battles in one, all others play on as far as they
/// can without him.
namespace Brackets {

/// Refuses a ticket for a match that isn't the player's next one, or that doesn't name the opponent.
void CheckTicket(World& world, const std::string& player, const json::object& options);

/// A tournament with losers' rounds takes the place of the usual one. There are 4, 8, 16 or so players, who
/// have all played on until they need this one.
void Create(World& world, const std::string& player, const std::vector<std::string>& players);

} // namespace Brackets
