/*
 * Registers the mini tournament for reflection, decides when it is outdated and finds the
 * milestone for the player's wins.
 */
#include "models/modes/MiniTournamentData.h"

#include "engine/core/Reflect.h"
#include "models/StateModel.h"

#include <algorithm>

REFLECT(MiniTournamentMilestone) {
    FIELDS(points, counter, hasReward);
}
REFLECT(MiniTournamentPlayerData) {
    FIELDS(totalWins, totalBattles);
}
REFLECT(MiniTournamentData) {
    FIELDS(id, type, maxBattles, milestoneCounters, playerData, startAt, endAt, updatedAt);
}

bool MiniTournamentData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 60);
}

// With milestones at 2 and 5, 3 wins give an empty one, whose `hasReward` is false.
MiniTournamentMilestone MiniTournamentData::GetCurrentMilestone() const {
    const auto found =
        std::ranges::find(milestoneCounters, playerData.totalWins, &MiniTournamentMilestone::points);
    return found == milestoneCounters.end() ? MiniTournamentMilestone() : *found;
}
