/*
 * Lists the fields of the tournament options and of their reward pools for the reflection code.
 */
#include "store/config/TournamentConfig.h"

#include "engine/core/Reflect.h"

REFLECT(TournamentConfig::RewardPool) {
    FIELDS(min, max, step, percent);
}

REFLECT(TournamentConfig) {
    FIELDS(cancelable, defaultElo, cacheMemberTimeout, cacheTourTimeout, capacityOptions, lengthOptions,
           registerTimeOptions, rewardPools);
}
