/*
 * Registers the four lists of a claim's result for reflection.
 */
#include "models/economy/RewardBundle.h"

#include "engine/core/Reflect.h"

REFLECT(RewardBundle) {
    FIELDS(currencies, artifacts, items, rewards);
}
