#pragma once

#include "battle/BattleRecord.h"

#include <boost/json/fwd.hpp>

class World;

namespace json = boost::json;

/// The stages through which players fight their way. They stand in the client's own table of worlds, so that
/// its map tells the truth.
namespace Adventure {

/// Who waits there, wave by wave. Refuses a stage that is still closed to the player.
std::vector<Side> MakeScenes(World& world, const std::string& player, const json::value& stageId);

/// For a victory: three stars, less one for each creature that has fallen. The best result counts.
void GiveStars(World& world, const BattleRecord& battle);

/// Opens the road to a player: so many stages are cleared, with three, two or one star in turn.
void ClearStages(World& world, json::object& player, std::size_t stages);

} // namespace Adventure
