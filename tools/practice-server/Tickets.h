#pragma once

#include "battle/BattleRecord.h"

#include <boost/json/fwd.hpp>

class World;

namespace json = boost::json;

/// A kind of battle, and its names in different places.
struct BattleMode {
    std::string_view name;        // in tickets and states
    std::string_view startType;   // in the request that starts the battle, after "start_"
    std::string_view historyType; // in the list of past battles
    bool isPvE = false;
};

/// Creates the sides of a battle from a ticket. `options` are those that the client sent. If the team, tower
/// or floor is missing, the first one is used.
namespace Tickets {

/// Throws if there is no such mode.
const BattleMode& GetMode(std::string_view name);

/// Creates the player's own side. Throws if the team may not play.
Side MakeSide(World& world, const std::string& player, std::string_view mode, const json::object& options);

/// Removes what a challenge or tournament doesn't allow: an artifact of too high a level, and the second
/// cards of grown parts.
void ApplyRules(World& world, Side& side, std::string_view mode, const json::object& options);

/// Returns the opponents in a PvE battle, one side per scene.
std::vector<Side> MakeScenes(World& world, const std::string& player, std::string_view mode,
                             const json::object& options);

} // namespace Tickets
