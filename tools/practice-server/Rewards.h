#pragma once

#include <boost/json/fwd.hpp>

struct BattleRecord;
class World;

namespace json = boost::json;

/// Gives the players their rewards for a finished battle, and returns the description that is sent to them.
json::object GiveRewards(World& world, const BattleRecord& battle);
