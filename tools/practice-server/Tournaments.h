#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>
#include <string>
#include <vector>

class World;

namespace json = boost::json;

/// What the way into battle, the mail and `/practice/fill` want of the tournaments that players make. They
/// are named by their ids.
namespace Tournaments {

/// Refuses a player who can't fight there now.
void CheckEntry(World& world, const std::string& player, const json::value& id);
/// The other members with battles left.
std::vector<std::string> FindRivals(World& world, const std::string& player, const json::value& id);
/// Says which artifacts and cards are allowed.
const json::object& GetRules(World& world, const json::value& id);

/// Sends what was won where it is over, each once.
void PayPrizes(World& world);

/// So many more, in all phases.
void AddSamples(World& world, int count);
/// Where it has begun, they have fought already.
void AddPlayers(World& world, const json::value& id, const std::vector<std::string>& players);

} // namespace Tournaments
