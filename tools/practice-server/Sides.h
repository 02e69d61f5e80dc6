#pragma once

#include "battle/BattleRecord.h"

#include <boost/json/fwd.hpp>

class World;

namespace json = boost::json;

/// The two who play a battle, made from the documents of the world.
namespace Sides {

/// Refuses a team that the player doesn't have. The artifact is a text, or null for none.
Side OfPlayer(World& world, const std::string& player, const std::string& teamId,
              const json::value& artifact);

/// One that nobody plays: for a player who finds no other.
Side OfComputer(World& world, Dice& dice);

/// Chimeras, by their names.
Side OfChimeras(World& world, const json::array& names);

} // namespace Sides
