/*
 * Registers both reward formats and converts those of battles for screens.
 */
#include "models/economy/RewardItem.h"

#include "engine/core/Reflect.h"
#include "models/economy/ChestRewardIds.h"

REFLECT(RewardItem) {
    FIELDS(itemType, itemID, amount);
}
REFLECT(BattleRewardItem) {
    FIELDS(itemType, itemId, amount, source);
}

RewardInfo BattleRewardItem::ToRewardInfo() const {
    // The reward's own amount is dropped: 50 units from such a chest show as one chest.
    if (HasSource(ChestRewardIds::zlt_chest))
        return {.itemType = itemType, .itemInfo = {.id = ChestRewardIds::zlt_chest, .amount = 1}};
    return {.itemType = itemType, .itemInfo = {.id = itemId, .amount = amount}};
}
