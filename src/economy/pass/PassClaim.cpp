/*
 * Turns claimable steps into claim requests and shows their rewards in a single popup. One and All
 * differ only in the steps and the time per step that they hand to Send.
 */
#include "economy/pass/PassClaim.h"

#include "config/ViewNames.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/RewardPopupData.h"

static void Send(ServerChange& change, const std::vector<ClaimableStep>& steps, double secondsPerStep) {
    // With nothing to claim, neither a request nor an empty popup follows.
    if (steps.empty()) return;
    std::vector<ActionPtr> claims;
    std::vector<BattlePassMilestone> milestones;
    for (const auto& [type, milestone] : steps) {
        claims.push_back(StoreActions::BattlePass_Claim(type, milestone.index));
        milestones.push_back(milestone);
    }
    // The rewards are collected before sending and copied into the callback, so the popup doesn't
    // depend on the store, which the claims and the reread may change.
    const RewardPopupData rewards{.others = UserBattlePassesData::GetRewards(milestones)};
    const auto onClaimed = [rewards](const ActionPtr&) {
        UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = rewards});
    };
    change.Send(
        claims, onClaimed,
        {.reread = &PassClaim::Reread, .rereadsAfterRefusal = true, .secondsPerStep = secondsPerStep});
}

void PassClaim::One(ServerChange& change, const ClaimableStep& step) {
    constexpr double secondsPerStep = 0;
    Send(change, {step}, secondsPerStep);
}

void PassClaim::All(ServerChange& change) {
    constexpr double secondsPerStep = 1;
    Send(change, GameServerAPI::Store()->GetBattlePass()->GetClaimable(), secondsPerStep);
}

ActionPtr PassClaim::Reread() {
    // Claimed rewards can affect more than the pass, so currencies and artifacts are read again
    // too.
    return StoreActions::ListActions(
        {StoreActions::BattlePass_Get(), StoreActions::GetCurrencies(), StoreActions::Artifact_GetList()});
}
