#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/economy/CurrencyAmount.h"
#include "models/economy/RewardInfo.h"

#include <string>
#include <string_view>
#include <vector>

enum class BattlePassType { normal, premium };

/// A step of a battle pass.
struct BattlePassMilestone {
    std::string tier;
    int index = 0;
    int score = 0; ///< At which it is reached.
    std::vector<RewardInfo> rewards;
    bool claimed = false;
};

struct UserBattlePass {
    BattlePassType type = BattlePassType::normal;
    bool owned = false;
    CurrencyAmount cost;
    std::vector<BattlePassMilestone> milestones;

    // None when there is none.
    const BattlePassMilestone* GetMilestone(int index) const;
    const BattlePassMilestone* GetMilestoneByTier(std::string_view tier) const;
};

/// The battle passes of the season.
class UserBattlePassesData : public ResponseData {
public:
    std::string_view GetName() const override { return "BattlePassData"; }

    std::vector<UserBattlePass> items;
    int highestScore = 0;
    std::string highestTier;
    Date updatedAt;

    const UserBattlePass* GetPass(BattlePassType type) const;
    bool HasItems() const { return !items.empty(); }
    bool HasClaimable() const;
    bool IsOutdated() const;

    /// All rewards of several steps, one line for each kind.
    static std::vector<RewardInfo> GetRewards(const std::vector<BattlePassMilestone>& milestones);
};
