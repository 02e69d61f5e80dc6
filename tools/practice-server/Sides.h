#pragma once

#include "battle/BattleRecord.h"

#include <boost/json/fwd.hpp>

class World;

namespace json = boost::json;

/// The two who play a battle, made from the documents of the world.
namespace Sides {

/// One of the player's teams. The artifact is a text, or null for none.
Side OfPlayer(World& world, const std::string& player, const json::value& team, const json::value& artifact);

/// A player whom nobody plays, with any of his teams from which nobody has borrowed a creature, least of all
/// his opponent. Who has none borrows one himself.
Side OfComputer(World& world, const std::string& player, Dice& dice, const Side& opponent = {});

/// Some teams are lent to several players. Clients refuse a battle with the same creature on both sides.
bool ShareCreatures(const Side& one, const Side& other);

/// The team of a session in the coliseum, with the cards that were chosen there.
Side OfColiseum(World& world, const std::string& player, const json::object& session);

/// Creatures that guard a floor, the stronger the more difficult it is.
Side OfTower(World& world, const json::value& tower, const json::value& floor, double difficulty);

/// What the floor does to those who come to win it.
void ApplyFloorEffects(Side& side, const json::value& floor);

/// A team as test screens send it: creatures with stats and cards of their own.
Side OfSandbox(World& world, const std::string& player, const json::value& team);

/// A wave of a stage. Their levels make chimeras stronger; their team is called by the stage that they guard.
Side OfChimeras(World& world, const json::array& members, std::string_view stage);

} // namespace Sides
