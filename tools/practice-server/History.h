#pragma once

#include <boost/json/fwd.hpp>

#include <string>

class World;
struct BattleRecord;

namespace json = boost::json;

/// Finished battles: their summaries for the players, and all their messages, for replays.
namespace History {

void Add(World& world, const BattleRecord& battle);

/// Return a player's battles against other players, or in towers, latest first.
json::array ListPvP(World& world, const std::string& player);
json::array ListTowers(World& world, const std::string& player);

/// Returns the messages of a battle. Throws if there is no battle with this UUID.
std::string Replay(World& world, const std::string& uuid);

} // namespace History
