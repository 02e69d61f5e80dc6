#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/economy/RewardItem.h"

#include <string>
#include <string_view>
#include <vector>

/// A task whose progress the server counts.
struct QuestItem {
    int id = 0;       ///< The player's own.
    int configID = 0; ///< The same for everybody.
    std::string category;
    std::string subCategory;
    std::string timeCycle = "lifetime";
    std::string description;
    int targetProgress = 1;
    int currentProgress = 0;
    std::vector<RewardItem> rewards;
    std::vector<RewardItem> premiumRewards;
    bool isClaimed = false;
    bool isPremiumClaimed = false;

    bool IsReached() const { return currentProgress >= targetProgress; }
};

class QuestsData : public ResponseData {
public:
    std::string_view GetName() const override { return "Quests"; }

    std::vector<QuestItem> items;
    bool isPremiumActivated = false;
    Date updatedAt;

    /// Nearly always: the server counts all the time.
    bool IsOutdated() const;
    bool IsMysticActivated() const;
    /// By the quest's config id; none when there is none.
    const QuestItem* Find(int configID) const;
    /// Nothing is left to claim of it.
    bool IsDone(const QuestItem& quest) const;
    bool IsClaimable(const QuestItem& quest) const { return quest.IsReached() && !IsDone(quest); }
    /// Of one category, or of all.
    int CountClaimable(std::string_view category = {}) const;
    /// What claiming it brings, once it is reached.
    std::vector<RewardInfo> GetRewardsLeft(const QuestItem& quest) const;
};
