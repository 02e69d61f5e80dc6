#pragma once

#include "battle/BattleRecord.h"

#include <boost/json/fwd.hpp>

class World;

namespace json = boost::json;

/// Creates the sides of a battle from the world's documents.
namespace Sides {

/// `team` is one of the player's teams. `artifact` is an id, or null for none.
Side OfPlayer(World& world, const std::string& player, const json::value& team, const json::value& artifact);

/// Creates a computer player's side, from a random team without creatures that are lent out or on the
/// opponent's side. If there is none, borrows a team from another computer player.
Side OfComputer(World& world, const std::string& player, Dice& dice, const Side& opponent = {});

/// Returns whether the same creature is on both sides, which can happen since some teams are lent to several
/// players. Clients refuse such battles.
bool ShareCreatures(const Side& one, const Side& other);

/// Creates a side from the team of a coliseum session, with the cards chosen there.
Side OfColiseum(World& world, const std::string& player, const json::object& session);

/// Creates the guards of a tower floor, which get stronger with the difficulty.
Side OfTower(World& world, const json::value& tower, const json::value& floor, double difficulty);

/// Applies the floor's effects to the stats of the player's side.
void ApplyFloorEffects(Side& side, const json::value& floor);

/// Creates a side from a team that a test screen sent. Its creatures may have stats and cards of their own.
Side OfSandbox(World& world, const std::string& player, const json::value& team);

/// Creates a wave of a stage. Chimeras get stronger with their level, and the team's id contains `stage`.
Side OfChimeras(World& world, const json::array& members, std::string_view stage);

} // namespace Sides
