/*
 * Registers the reward's identity and both bounds of its amount for reflection.
 */
#include "models/economy/RewardAmountRange.h"

#include "engine/core/Reflect.h"

REFLECT(RewardAmountRange) {
    FIELDS(itemType, id, amountFrom, amountTo);
}
