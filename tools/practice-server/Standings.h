#pragma once

#include <boost/json/fwd.hpp>

struct BattleRecord;
class World;

namespace json = boost::json;

/// What a battle that is over changes where it counts, beside what any battle brings. Each mode has it in its
/// own file, and may add to the `rewards` of which the result tells. Whatever is gone by then refuses, and
/// the battle ends without it.
namespace Standings {

void CountTower(World& world, const BattleRecord& battle, json::object& rewards);
void CountTournament(World& world, const BattleRecord& battle, json::object& rewards);
void CountMiniTournament(World& world, const BattleRecord& battle, json::object& rewards);
void CountColiseum(World& world, const BattleRecord& battle, json::object& rewards);
void CountBracket(World& world, const BattleRecord& battle, json::object& rewards);

} // namespace Standings
