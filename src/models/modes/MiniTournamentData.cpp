#include "models/modes/MiniTournamentData.h"

#include "engine/core/Reflect.h"
#include "models/StateModel.h"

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
