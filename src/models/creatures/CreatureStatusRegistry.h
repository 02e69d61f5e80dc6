#pragma once

#include <string>
#include <vector>

/// How near a creature is to what the player sees now.
enum class CreatureStatus {
    Normal,
    SecondChance, ///< It was in the last place.
    Locked,       ///< It is in this one.
};

/// Which creatures the player has just seen, by their ids: the team at home and the fighters of a battle.
/// Each place marks its own and moves those of the last one a step down. Their figures are kept
/// (Vexo2dBuildCache), so that the way into a battle and back builds nobody anew.
namespace CreatureStatusRegistry {

void SetStatus(const std::string& id, CreatureStatus status);
void SetStatuses(const std::vector<std::string>& ids, CreatureStatus status);
/// For all that have the first one.
void ReplaceStatus(CreatureStatus from, CreatureStatus to);
/// Moves all but the locked ones a step down; normal ones are forgotten.
void ClearStatuses();

std::vector<std::string> GetCreatureIds();

} // namespace CreatureStatusRegistry
