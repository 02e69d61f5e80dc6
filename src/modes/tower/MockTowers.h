#pragma once

#include "engine/core/Task.h"
#include "models/battle/MMRequest.h"
#include "models/modes/TowersData.h"
#include "models/modes/UserTowersData.h"

#include <memory>
#include <string>

/// For developers, the towers that no server keeps: each is a floor of one more tower, whose teams fight in
/// the sandbox.
namespace MockTowers {

inline constexpr const char* id = "mock";

/// None for players, and without a table of them.
std::shared_ptr<const Tower> Get();
/// Everything is open.
UserTower GetProgress();
/// Throws std::runtime_error when the team or the floor isn't known.
Task<MMRequest> MakeRequest(std::string teamId, int floor, double difficulty);

} // namespace MockTowers
