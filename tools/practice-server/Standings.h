#pragma once

#include <boost/json/fwd.hpp>

struct BattleRecord;
class World;

namespace json = boost::json;

/// Counts a finished battle for its event, in addition to the usual rewards. Each function is in the file of
/// its mode, and may add to `rewards`, which are sent to the players. Throws if the event no longer exists.
/// The players still get the usual rewards.
namespace Standings {

void CountTower(World& world, const BattleRecord& battle, json::object& rewards);
void CountTournament(World& world, const BattleRecord& battle, json::object& rewards);
void CountMiniTournament(World& world, const BattleRecord& battle, json::object& rewards);
void CountColiseum(World& world, const BattleRecord& battle, json::object& rewards);
void CountBracket(World& world, const BattleRecord& battle, json::object& rewards);

} // namespace Standings
