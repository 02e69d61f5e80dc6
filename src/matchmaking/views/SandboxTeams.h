#pragma once

#include "engine/core/Task.h"
#include "engine/data/Json.h"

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

} // namespace SandboxTeams
