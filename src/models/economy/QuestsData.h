#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/economy/RewardItem.h"

#include <string>
#include <string_view>
#include <vector>

/// A task whose progress the server counts.
struct QuestItem {
    int id = 0;       ///< different for every player
    int configID = 0; ///< the same for all players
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

    /// True after only a few seconds, since the progress of quests changes all the time.
    bool IsOutdated() const;
    bool IsMysticActivated() const;
    /// Null if there is no such quest.
    const QuestItem* Find(int configID) const;
    /// Whether all its rewards have been claimed, including the premium ones if premium is activated.
    bool IsDone(const QuestItem& quest) const;
    bool IsClaimable(const QuestItem& quest) const { return quest.IsReached() && !IsDone(quest); }
    /// Counts the claimable quests in `category` or, if that is empty, in all categories.
    int CountClaimable(std::string_view category = {}) const;
    /// The quest's unclaimed rewards, even if its target isn't reached yet. Premium rewards are only included
    /// if premium is activated.
    std::vector<RewardInfo> GetUnclaimedRewards(const QuestItem& quest) const;
};
