/*
 * Registers a reward's type and its nested id and amount.
 */
#include "models/economy/RewardInfo.h"

#include "engine/core/Reflect.h"

REFLECT(RewardItemInfo) {
    FIELDS(id, amount);
}
REFLECT(RewardInfo) {
    FIELDS(itemType, itemInfo);
}
