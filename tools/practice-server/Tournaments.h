#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>
#include <string>
#include <vector>

class World;

namespace json = boost::json;

/// The tournaments that players create. Tickets, the mail and `/practice/fill` use these functions.
namespace Tournaments {

/// Throws if the player can't battle there now.
void CheckEntry(World& world, const std::string& player, const json::value& id);
/// Returns the other participants that have battles left.
std::vector<std::string> FindRivals(World& world, const std::string& player, const json::value& id);
/// Returns the object that says which artifacts and cards are allowed.
const json::object& GetRules(World& world, const json::value& id);

/// Mails the prizes of finished tournaments, each once.
void PayPrizes(World& world);

/// Adds this many tournaments, in all phases.
void AddSamples(World& world, int count);
/// Enters players for a tournament. If it has started, they already have some battles behind them.
void EnterPlayers(World& world, const json::value& id, const std::vector<std::string>& players);

} // namespace Tournaments
