/*
 * Keeps the home screen's battle pass button in step with the store. Enabling the component
 * dispatches the load actions, and FillData redraws the button from the season, the passes and the
 * player's stats that it follows. FillData first decides whether the button is visible at all;
 * only then does it activate the free pass and fill in the badge, the rank and the slider.
 */
#include "economy/pass/BattlePassButton.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "economy/pass/BattlePass.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "models/PlayerStatData.h"
#include "models/economy/SeasonInfo.h"
#include "models/economy/UserBattlePassesData.h"
#include "store/GameServerAPI.h"
#include "store/slices/PassStateReducer.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/ViewDoor.h"
#include "ui/people/UserTierView.h"
#include "ui/widgets/choices/AlertNumberController.h"

#include <algorithm>

REFLECT(BattlePassButton, Component) {
    FIELDS(root, tierIcon, tierName, badge, sliderProgress);
    METHODS(OnClick);
}

void BattlePassButton::OnCreated() {
    Follow<UserBattlePassesData, SeasonInfo, PlayerStatData>(this, &BattlePassButton::FillData);
}

void BattlePassButton::OnEnabled() {
    if (!BattlePass::IsEnabled()) return;
    for (const ActionPtr& action : BattlePass::GetLoadActions()) GameServerAPI::Dispatch(action);
}

void BattlePassButton::FillData() {
    const auto state = GameServerAPI::Store();
    const auto passes = state->GetBattlePass();
    const UserBattlePass* normal = passes->GetPass(BattlePassType::normal);
    // Owning the normal pass keeps the button visible after the season has ended, so the player
    // can still open the pass.
    const bool isUsable = state->GetSeason()->IsRunning() || (normal && normal->owned);
    const bool isShown = state->GetSeason()->IsValid() && BattlePass::IsEnabled() && isUsable;
    root->SetActive(isShown);
    if (!isShown) return;
    PassStateReducer::AutoBuyNormal(); // the normal pass is free
    badge->SetDot(passes->HasClaimable());
    ShowTier(*passes);
    ShowProgress(*passes);
}

void BattlePassButton::ShowTier(const UserBattlePassesData& passes) {
    const std::string& tier = passes.highestTier;
    // Without a rank there is no sprite to look up. The icon is hidden in that case, and also if
    // the sheet has no sprite for the tier.
    const auto icon = tier.empty() ? nullptr : UIHelper::Assets().tierSprites->GetSprite(tier);
    CommonExtensions::SetActive(tierIcon, icon != nullptr);
    tierIcon->SetSprite(icon);
    tierName->SetText(UserTierView::GetName(tier));
}

void BattlePassButton::ShowProgress(const UserBattlePassesData& passes) {
    const UserBattlePass* normal = passes.GetPass(BattlePassType::normal);
    // Without steps there is nothing to measure against, so the slider keeps its previous value.
    if (!normal || normal->milestones.empty()) return;
    const auto& steps = normal->milestones;
    // The comparison is strict, so a player exactly on a step's score has reached it and is
    // measured against the following one. The steps are expected in ascending order of score.
    const auto next = std::ranges::find_if(
        steps, [&](const BattlePassMilestone& step) { return step.score > passes.highestScore; });
    if (next == steps.end()) return sliderProgress->SetValueSilently(1);
    // The slider covers only the stretch between two steps. With steps at 100 and 200 and a score
    // of 150, it shows (150 - 100) / (200 - 100) = 0.5. Before the first step, the stretch starts
    // at 0.
    const int lastScore = next == steps.begin() ? 0 : std::prev(next)->score;
    const auto done = static_cast<float>(passes.highestScore - lastScore);
    const auto needed = static_cast<float>(next->score - lastScore);
    sliderProgress->SetValueSilently(done / needed);
}

void BattlePassButton::OnClick() {
    ViewDoor::OpenPage(ViewNames::BattlePass);
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-battle-pass"));
}
