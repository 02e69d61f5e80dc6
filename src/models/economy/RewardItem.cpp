#include "models/economy/RewardItem.h"

#include "engine/core/Reflect.h"

REFLECT(RewardItem) {
    FIELDS(itemType, itemID, amount);
}
