/*
 * Looks up passes and milestones, collects the steps that can be claimed, and adds up rewards. The
 * lookups share FindBy and return null if nothing matches. GetClaimable goes through the passes in
 * order and leaves the decision about each step to IsClaimable, while GetRewards works on whatever
 * milestones it is given, without checking whether they were claimed.
 */
#include "models/economy/UserBattlePassesData.h"

#include "engine/core/Reflect.h"
#include "models/StateModel.h"

#include <algorithm>

REFLECT(BattlePassType) {
    VALUES(normal, premium);
}
REFLECT(BattlePassMilestone) {
    FIELDS(tier, index, score, rewards, claimed);
}
REFLECT(UserBattlePass) {
    FIELDS(type, owned, cost, milestones);
}
REFLECT(UserBattlePassesData) {
    FIELDS(items, highestScore, highestTier, updatedAt);
}

// Returns a pointer into the list itself, so it's only valid while the list lives and isn't
// changed. If several elements match, the first one wins.
template <class List, class Value, class Field>
static auto* FindBy(const List& list, const Value& value, Field field) {
    const auto found = std::ranges::find(list, value, field);
    return found == list.end() ? nullptr : &*found;
}

const BattlePassMilestone* UserBattlePass::GetMilestone(int index) const {
    return FindBy(milestones, index, &BattlePassMilestone::index);
}
const BattlePassMilestone* UserBattlePass::GetMilestoneByTier(std::string_view tier) const {
    return FindBy(milestones, tier, &BattlePassMilestone::tier);
}

const UserBattlePass* UserBattlePassesData::GetPass(BattlePassType type) const {
    return FindBy(items, type, &UserBattlePass::type);
}

std::vector<ClaimableStep> UserBattlePassesData::GetClaimable() const {
    std::vector<ClaimableStep> waiting;
    for (const UserBattlePass& pass : items) {
        for (const BattlePassMilestone& step : pass.milestones) {
            if (IsClaimable(pass, step)) waiting.push_back({pass.type, step});
        }
    }
    return waiting;
}

bool UserBattlePassesData::IsOutdated() const {
    // Without items the data counts as outdated, however recent updatedAt is.
    return !HasItems() || StateModel::IsOutdated(updatedAt, 60);
}

std::vector<RewardInfo> UserBattlePassesData::GetRewards(const std::vector<BattlePassMilestone>& milestones) {
    std::vector<RewardInfo> sum;
    for (const BattlePassMilestone& milestone : milestones) {
        for (const RewardInfo& reward : milestone.rewards) {
            // Rewards only merge if both type and id match, since different types could use the
            // same id. Two milestones with 10 and 5 of one currency give a single entry of 15, at
            // the place where it first appeared.
            const auto same = std::ranges::find_if(sum, [&](const RewardInfo& one) {
                return one.itemType == reward.itemType && one.itemInfo.id == reward.itemInfo.id;
            });
            if (same == sum.end()) {
                sum.push_back(reward);
            } else {
                same->itemInfo.amount += reward.itemInfo.amount;
            }
        }
    }
    return sum;
}
