#pragma once

#include <string>
#include <vector>

/// How recently the player has seen a creature.
enum class CreatureStatus {
    Normal,
    SecondChance, ///< in the previous place
    Locked,       ///< in the current place
};

/// Keeps the ids of creatures that the player has seen recently, in a place such as the home or a battle.
/// Each place marks its own creatures as Locked, and those of the previous place as SecondChance.
/// Vexo2dBuildCache keeps the figures of all these creatures, so that going into a battle and back doesn't
/// build them again.
namespace CreatureStatusRegistry {

void SetStatus(const std::string& id, CreatureStatus status);
void SetStatuses(const std::vector<std::string>& ids, CreatureStatus status);
/// Changes the status of all creatures that have the status `from`.
void ReplaceStatus(CreatureStatus from, CreatureStatus to);
/// Removes all creatures that are Normal, and then changes SecondChance to Normal. Locked
/// creatures stay locked.
void ClearStatuses();

std::vector<std::string> GetCreatureIds();

} // namespace CreatureStatusRegistry
