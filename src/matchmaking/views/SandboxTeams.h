#pragma once

#include "engine/core/Task.h"
#include "engine/data/Json.h"
#include "models/modes/MockTower.h"

#include <string>
#include <vector>

class TeamData;

/// Creates teams as JSON for the sandbox server, which lets any creatures fight with any of their cards.
namespace SandboxTeams {

/// Creates a team of any creatures, whoever owns them. Each entry is an id, optionally followed by "@" and
/// one digit each for horn, mouth, back and tail: 0 for no card, 1 for the basic card and 2 for the
/// evolved one, as in "123@1201". Without digits, the creature has all four basic cards. Unknown creatures
/// are left out.
Task<Json> CreateCustomTeamQueueData(std::vector<std::string> customVexos);

/// Creates a team from a saved one. With `useLevel2`, its parts are evolved. Throws std::runtime_error if the
/// genes of a creature aren't known.
Json CreateTeamQueueData(const TeamData& team, bool useLevel2);

/// Creates the team of a tower. A difficulty above 1 multiplies the stats of its creatures.
Json CreateTowerBotTeamData(const MockTower& tower, float difficulty);

/// Creates the sandbox's request for a battle between a saved team and a tower's. Throws std::runtime_error
/// if the saved team is unknown or incomplete.
Task<Json> CreateMockTowerQueueData(std::string teamId, MockTower tower, float difficulty);

} // namespace SandboxTeams
