/*
 * Draws a single step of a pass and claims it on request. Setup has to run before OnClaim, which
 * sends the step stored by the latest Setup.
 */
#include "economy/pass/MilestoneView.h"

#include "economy/pass/PassClaim.h"
#include "engine/core/Reflect.h"
#include "store/GameServerAPI.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/RewardItemView.h"

REFLECT(MilestoneView, Component) {
    FIELDS(rewardViews, panelReady, glow, panelClaimed, locker);
    METHODS(OnClaim);
}

void MilestoneView::Setup(BattlePassType type, const BattlePassMilestone& milestone, bool isLocked) {
    data = {.type = type, .milestone = milestone};
    const auto passes = GameServerAPI::Store()->GetBattlePass();
    const UserBattlePass* pass = passes->GetPass(type);
    // Whether a step can be claimed depends on its pass as well as the step. If the store doesn't
    // have the pass, the step isn't ready.
    const bool isReady = pass && passes->IsClaimable(*pass, milestone);
    panelReady->SetActive(isReady);
    glow->SetActive(isReady);
    panelClaimed->SetActive(milestone.claimed);
    locker->SetActive(isLocked);
    // The loop below indexes the views by reward, so their number has to match first.
    UIHelper::ResizeListEntries(rewardViews, static_cast<int>(milestone.rewards.size()));
    for (std::size_t i = 0; i < milestone.rewards.size(); ++i) rewardViews[i]->Setup(milestone.rewards[i]);
}

void MilestoneView::OnClaim() {
    PassClaim::One(change, data);
}
