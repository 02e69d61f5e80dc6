#pragma once

#include "engine/core/Task.h"
#include "engine/data/Json.h"
#include "models/modes/MockTower.h"

#include <string>
#include <vector>

class TeamData;

/// Teams as the sandbox takes them, which lets any creatures fight with any of their cards.
namespace SandboxTeams {

/// Of creatures that need belong to nobody, each with its id and a mark for its horn, mouth, back and tail:
/// "123@1201" fights with its horn's card, the mouth's grown one and the tail's. Without marks it has all
/// four. Creatures that nobody knows are left out.
Task<Json> CreateCustomTeamQueueData(std::vector<std::string> customVexos);

/// Of a saved team whose genes are known, or else it throws std::runtime_error.
Json CreateTeamQueueData(const TeamData& team, bool useLevel2);

/// Of a tower. Above 1, the difficulty multiplies what its creatures can do.
Json CreateTowerBotTeamData(const MockTower& tower, float difficulty);

/// What the sandbox is asked for when a saved team shall climb a tower: both teams. Throws std::runtime_error
/// when the team isn't known or isn't whole.
Task<Json> CreateMockTowerQueueData(std::string teamId, MockTower tower, float difficulty);

} // namespace SandboxTeams
