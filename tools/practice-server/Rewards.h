#pragma once

#include <boost/json/fwd.hpp>

struct BattleRecord;
class World;

namespace json = boost::json;

/// Gives the players what a battle that is over brought them; the result tells them so.
json::object GiveRewards(World& world, const BattleRecord& battle);
