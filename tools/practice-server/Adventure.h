#pragma once

#include "battle/BattleRecord.h"

#include <boost/json/fwd.hpp>

class World;

namespace json = boost::json;

/// The stages of the adventure. They come from the client's own table, so its map always matches.
namespace Adventure {

/// Returns the opponents in a stage, one side per wave. Throws if the stage is still locked for the player.
std::vector<Side> MakeScenes(World& world, const std::string& player, const json::value& stageId);

/// If the player has won a stage, gives up to three stars: one less for each of the player's creatures that
/// was defeated, but at least one. The best result is kept.
void GiveStars(World& world, const BattleRecord& battle);

/// Marks the first `stages` stages as cleared, with three, two and one star in turn.
void ClearStages(World& world, json::object& player, std::size_t stages);

} // namespace Adventure
