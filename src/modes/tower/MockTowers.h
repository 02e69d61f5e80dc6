#pragma once

#include "engine/core/Task.h"
#include "models/battle/MMRequest.h"
#include "models/modes/TowersData.h"
#include "models/modes/UserTowersData.h"

#include <memory>
#include <string>

/// For developers: an additional tower that no server knows. Each MockTower of the content is one of its
/// floors. Its battles take place in the sandbox.
namespace MockTowers {

inline constexpr const char* id = "mock";

/// Returns null for players, and if the content has no mock towers.
std::shared_ptr<const Tower> Get();
/// Returns the progress of a player who has won everything.
UserTower GetProgress();
/// Creates the request for a battle. Throws std::runtime_error if the team or the floor is unknown.
Task<MMRequest> MakeRequest(std::string teamId, int floor, double difficulty);

} // namespace MockTowers
