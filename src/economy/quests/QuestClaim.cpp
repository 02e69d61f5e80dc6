/*
 * Sends claims through the caller's ServerChange and shows a reward popup once they have
 * succeeded. Both functions collect the unclaimed rewards before they send, while the quests still
 * count them as unclaimed. They differ in what the popup shows: One combines measured amounts with
 * the quest's own list, while All relies on the lists alone.
 */
#include "economy/quests/QuestClaim.h"

#include "config/ViewNames.h"
#include "models/economy/QuestsData.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/RewardChangeMonitor.h"

#include <algorithm>
#include <iterator>

// Includes currencies and artifacts, the two kinds of reward that One leaves to
// RewardChangeMonitor.
static ActionPtr Reread() {
    return StoreActions::ListActions(
        {StoreActions::Quest_GetList(), StoreActions::GetCurrencies(), StoreActions::Artifact_GetList()});
}

static void ShowRewards(const RewardPopupData& rewards) {
    UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = rewards});
}

void QuestClaim::One(ServerChange& change, const QuestItem& quest) {
    // Currencies and artifacts are shown as the amounts that have really arrived. RewardChangeMonitor can't
    // find gears and tickets, so take those from the quest.
    std::vector<RewardInfo> others = GameServerAPI::Store()->GetQuests()->GetUnclaimedRewards(quest);
    std::erase_if(others, [](const RewardInfo& reward) {
        return reward.itemType == RewardItemType::currency || reward.itemType == RewardItemType::artifact;
    });
    // Owns its list, since it runs after One has returned.
    const auto onClaimed = [others = std::move(others)](const ActionPtr&) {
        RewardPopupData rewards = RewardChangeMonitor::EndMonitor();
        rewards.others = others;
        ShowRewards(rewards);
    };
    RewardChangeMonitor::Send(change, StoreActions::Quest_Claim({quest}), onClaimed,
                              {.reread = &Reread, .rereadsAfterRefusal = true});
}

// Doesn't check for an empty list; QuestHub disables its button when nothing is claimable.
void QuestClaim::All(ServerChange& change) {
    const auto quests = GameServerAPI::Store()->GetQuests();
    std::vector<QuestItem> claimable;
    RewardPopupData rewards;
    for (const QuestItem& quest : quests->items) {
        if (!quests->IsClaimable(quest)) continue;
        claimable.push_back(quest);
        // Rewards are appended, not added up: two quests with 50 of the same currency give two
        // entries.
        std::ranges::copy(quests->GetUnclaimedRewards(quest), std::back_inserter(rewards.others));
    }
    const auto onClaimed = [rewards](const ActionPtr&) { ShowRewards(rewards); };
    change.Send({StoreActions::Quest_Claim(claimable)}, onClaimed,
                {.reread = &Reread, .rereadsAfterRefusal = true});
}
