/*
 * Registers the season's tiers for reflection and decides by `updatedAt` when they are outdated.
 */
#include "models/modes/TiersConfigData.h"

#include "engine/core/Reflect.h"
#include "models/StateModel.h"

REFLECT(TierDefinition) {
    FIELDS(tier, requiredScore);
}
REFLECT(TiersConfigData) {
    FIELDS(items, updatedAt);
}

bool TiersConfigData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 300);
}
