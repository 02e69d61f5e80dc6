#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/economy/CurrencyAmount.h"
#include "models/economy/RewardInfo.h"

#include <string>
#include <string_view>
#include <vector>

enum class BattlePassType { normal, premium };

/// A step of a battle pass, with its rewards.
struct BattlePassMilestone {
    std::string tier;
    int index = 0;
    int score = 0; ///< the score that is needed to reach it
    std::vector<RewardInfo> rewards;
    bool claimed = false;
};

struct UserBattlePass {
    BattlePassType type = BattlePassType::normal;
    bool owned = false;
    CurrencyAmount cost;
    std::vector<BattlePassMilestone> milestones;

    // Null if there is no such milestone.
    const BattlePassMilestone* GetMilestone(int index) const;
    const BattlePassMilestone* GetMilestoneByTier(std::string_view tier) const;
};

/// A milestone that can be claimed, and the type of its pass.
struct ClaimableStep {
    BattlePassType type = BattlePassType::normal;
    BattlePassMilestone milestone;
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
    /// Whether the milestone is reached but not claimed yet, in a pass that the player owns.
    bool IsClaimable(const UserBattlePass& pass, const BattlePassMilestone& step) const {
        return pass.owned && !step.claimed && step.score <= highestScore;
    }
    std::vector<ClaimableStep> GetClaimable() const;
    bool HasClaimable() const { return !GetClaimable().empty(); }
    /// Always true if there are no passes, since a response with only the score sets `updatedAt` as well.
    bool IsOutdated() const;

    /// The rewards of all milestones together. Amounts of the same item are added up.
    static std::vector<RewardInfo> GetRewards(const std::vector<BattlePassMilestone>& milestones);
};
