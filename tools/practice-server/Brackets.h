#pragma once

#include <boost/json/fwd.hpp>

#include <string>
#include <vector>

class World;

namespace json = boost::json;

/// The tournaments of the bracket service. After a player's match, the server decides all further matches
/// that don't need this player.
namespace Brackets {

/// Throws if the match isn't the player's next one, or if the ticket doesn't name the opponent.
void CheckTicket(World& world, const std::string& player, const json::object& options);

/// Replaces the usual tournament with one with losers' rounds. The number of `players` must be a power of
/// two, at least 4. Matches that don't need `player` are decided immediately.
void Create(World& world, const std::string& player, const std::vector<std::string>& players);

} // namespace Brackets
