/*
 * Adds to the result scene what only a stage against the computer has: a button after battles on
 * land, the stage's name, and a popup with the extra items. ShowResult keeps the name for
 * ShowExtra, so it has to run first if the popup is to mention the stage.
 */
#include "battle/result/BattleResultPvEController.h"

#include "app/kit/Locator.h"
#include "battle/flow/BattleConfig.h"
#include "battle/result/ExtraRewardView.h"
#include "config/AppFlags.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "models/battle/MorvaleCampaignData.h"
#include "models/economy/CurrencyAmount.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

REFLECT(BattleResultPvEController, BattleResultController) {
    FIELDS(backToLandButton);
}

void BattleResultPvEController::ShowResult(const BattleConfig& battle, BattleResultType result) {
    backToLandButton->SetActive(battle.GetBattleHeader().secondTeamName.starts_with("chimera-land-"));
    const auto* campaign = Locator<MorvaleCampaignData>::Instance();
    // Without campaign data or a matching stage, stageName keeps its value, at first empty, and
    // the popup hides its text.
    const CampaignStageData* stage = campaign ? campaign->FindStageById(battle.pveStageId) : nullptr;
    if (stage) stageName = stage->name;
    // The creatures have grown, so the home scene has to have the server check the team again.
    if (result == BattleResultType::Win) AppFlags::RequestSyncCurrentTeam = true;
}

void BattleResultPvEController::ShowExtra(const std::vector<BattleRewardItem>& items) {
    ExtraRewardView::ViewData data{.stageName = stageName};
    for (const BattleRewardItem& item : items) {
        // With amounts of 5 and 3, the total goes from -1 to 5 and then to 8.
        if (item.itemId == "zlt") {
            // The amount is -1 until the first of these items.
            data.rewardZLTAmount = std::max(data.rewardZLTAmount, 0) + item.amount;
        } else {
            data.drops.push_back(item);
        }
    }
    UIManager::Instance()->Show(ViewNames::GameOver::ExtraReward, {.initData = std::move(data)});
}
