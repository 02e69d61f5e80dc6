#include "models/economy/RewardItem.h"

#include "engine/core/Reflect.h"

REFLECT(RewardItem) {
    FIELDS(itemType, itemID, amount);
}
REFLECT(BattleRewardItem) {
    FIELDS(itemType, itemId, amount, source);
}

RewardInfo BattleRewardItem::ToRewardInfo() const {
    constexpr const char* chest = "zlt_chest";
    if (HasSource(chest)) return {itemType, {chest, 1}};
    return {itemType, {itemId, amount}};
}
