#include "models/economy/QuestsData.h"

#include "engine/core/Reflect.h"
#include "models/StateModel.h"

#include <algorithm>

REFLECT(QuestItem) {
    FIELDS(id, configID, category, subCategory, timeCycle, description, targetProgress, currentProgress,
           rewards, premiumRewards, isClaimed, isPremiumClaimed);
}
REFLECT(QuestsData) {
    FIELDS(items, isPremiumActivated, updatedAt);
}

bool QuestsData::IsOutdated() const {
    return items.empty() || Date::Now().NextDay() != updatedAt.NextDay() ||
           StateModel::IsOutdated(updatedAt, 3);
}

bool QuestsData::IsMysticActivated() const {
    return std::ranges::find(items, "web3_collectible", &QuestItem::category) != items.end();
}

const QuestItem* QuestsData::Find(int configID) const {
    const auto found = std::ranges::find(items, configID, &QuestItem::configID);
    return found == items.end() ? nullptr : &*found;
}

bool QuestsData::IsDone(const QuestItem& quest) const {
    return quest.isClaimed && (!isPremiumActivated || quest.isPremiumClaimed);
}
