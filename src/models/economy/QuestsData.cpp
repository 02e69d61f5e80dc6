/*
 * Answers which quests can be claimed and what they still yield. A quest has a normal and a
 * premium set of rewards with separate claim flags, and the premium set only counts while
 * isPremiumActivated is true. IsDone holds that rule for IsClaimable and CountClaimable, and
 * GetUnclaimedRewards applies it to each set.
 */
#include "models/economy/QuestsData.h"

#include "engine/core/Reflect.h"
#include "models/StateModel.h"

#include <algorithm>
#include <iterator>

REFLECT(QuestItem) {
    FIELDS(id, configID, category, subCategory, timeCycle, description, targetProgress, currentProgress,
           rewards, premiumRewards, isClaimed, isPremiumClaimed);
}
REFLECT(QuestsData) {
    FIELDS(items, isPremiumActivated, updatedAt);
}

bool QuestsData::IsOutdated() const {
    // The days are compared too, so a list loaded one second before the day changes is outdated
    // right after it.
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
    // If premium is activated after the normal rewards were claimed, a finished quest becomes
    // claimable again until isPremiumClaimed is set.
    return quest.isClaimed && (!isPremiumActivated || quest.isPremiumClaimed);
}

int QuestsData::CountClaimable(std::string_view category) const {
    return static_cast<int>(std::ranges::count_if(items, [&](const QuestItem& quest) {
        return IsClaimable(quest) && (category.empty() || quest.category == category);
    }));
}

std::vector<RewardInfo> QuestsData::GetUnclaimedRewards(const QuestItem& quest) const {
    std::vector<RewardInfo> left;
    if (!quest.isClaimed)
        std::ranges::transform(quest.rewards, std::back_inserter(left), &RewardItem::ToRewardInfo);
    if (isPremiumActivated && !quest.isPremiumClaimed)
        std::ranges::transform(quest.premiumRewards, std::back_inserter(left), &RewardItem::ToRewardInfo);
    return left;
}
