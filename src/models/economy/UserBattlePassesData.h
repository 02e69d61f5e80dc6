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

/// A step that can be claimed, and of which pass it is.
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
    /// It is reached, and waits for the player in a pass that he owns.
    bool IsClaimable(const UserBattlePass& pass, const BattlePassMilestone& step) const {
        return pass.owned && !step.claimed && step.score <= highestScore;
    }
    std::vector<ClaimableStep> GetClaimable() const;
    bool HasClaimable() const { return !GetClaimable().empty(); }
    /// Also while there are none: an answer about the score alone makes it look fresh.
    bool IsOutdated() const;

    /// All rewards of several steps, one line for each kind.
    static std::vector<RewardInfo> GetRewards(const std::vector<BattlePassMilestone>& milestones);
};
