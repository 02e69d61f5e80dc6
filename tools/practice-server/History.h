#pragma once

#include <boost/json/fwd.hpp>

#include <string>

class World;
struct BattleRecord;

namespace json = boost::json;

/// The battles that are over: what players read about them, and all that was told, to be seen again.
namespace History {

void Add(World& world, const BattleRecord& battle);

/// A player's, the latest first: those against other players, or those of the towers.
json::array ListPvP(World& world, const std::string& player);
json::array ListTowers(World& world, const std::string& player);

/// Refuses when there is none of this uuid.
std::string Replay(World& world, const std::string& uuid);

} // namespace History
