#pragma once

#include "battle/BattleRecord.h"

#include <boost/json/fwd.hpp>

class World;

namespace json = boost::json;

/// A way into battle: by what name tickets and states know it, and others.
struct BattleMode {
    std::string_view name;
    std::string_view startType;   // how the battle link is asked to begin: "start_pvp"
    std::string_view historyType; // in the list of past battles
    bool isPvE = false;
};

/// What a ticket brings into battle. Its wish is what the client asked for; one that isn't said is the first
/// that there is.
namespace Tickets {

/// Refuses a mode that doesn't exist.
const BattleMode& GetMode(std::string_view name);

/// The player's own side. Refuses teams that may not play.
Side MakeSide(World& world, const std::string& player, std::string_view mode, const json::object& options);

/// Takes away what a challenge or a tournament doesn't allow: an artifact that is too strong, and the second
/// cards of grown parts.
void ApplyRules(World& world, Side& side, std::string_view mode, const json::object& options);

/// Who waits there, scene by scene, for one who plays without another player.
std::vector<Side> MakeScenes(World& world, const std::string& player, std::string_view mode,
                             const json::object& options);

} // namespace Tickets
