/*
 * Describes the player's statistics for reflection and limits their age.
 */
#include "models/PlayerStatData.h"

#include "engine/core/Reflect.h"
#include "models/StateModel.h"

REFLECT(PlayerStatData::Ranking) {
    FIELDS(maxDecayScore, decayScore, score, tier);
}
REFLECT(PlayerStatData) {
    FIELDS(isWeb2Mode, ranking, reputation, updatedAt);
}

bool PlayerStatData::IsOutdated() const {
    // The limit is in seconds: an age of 10000 ms is still current, 10001 ms isn't.
    return StateModel::IsOutdated(updatedAt, 10);
}
