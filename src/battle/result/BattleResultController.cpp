/*
 * Shows how a battle ended and leads the player through up to three pages: team, rewards and
 * chest. OnFirstFrame reads the finished stage and shows the outcome. OnFrame then polls the
 * connection until the rewards arrive, and passes them on through `jLastBattleReward` in the
 * profile. OnConfirm chooses the next page from what has arrived so far, so confirming before the
 * rewards are there leaves the screen.
 */
#include "battle/result/BattleResultController.h"

#include "app/Main.h"
#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "app/util/CommonUtil.h"
#include "battle/flow/BattleConfig.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/CardBattleStage.h"
#include "battle/result/BattleOutcome.h"
#include "battle/result/ResultChest.h"
#include "battle/result/ResultTeam.h"
#include "config/SceneNames.h"
#include "config/SoundNames.h"
#include "config/ViewNames.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "models/LocalPlayerProfile.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/RewardItemView.h"

REFLECT(BattleResultController, Component) {
    FIELDS(countingCircle, winBg, loseBg, drawBg, teamHolder, rewardHolder, chestHolder, prefabReward);
    METHODS(OnConfirm, Leave);
}

void BattleResultController::OnFirstFrame() {
    // Sets what OnFrame and OnConfirm need before showing anything. If showing the result fails, the player
    // can still continue.
    lastClickedAt = Clock::RealTime();
    const auto stage = LocalPlayerProfile::Instance()->GetCardBattleStage<CardBattleStage>();
    const bool hasResult = stage && stage->battleGameInfo;
    // Nothing can be shown without a result, so the screen closes by itself. `isAwaitingRewards`
    // isn't set on this path.
    if (!hasResult) {
        Later::Call(UnscaledSeconds(1), {this, &BattleResultController::Leave});
        return;
    }
    const BattleConfig battle(*stage);
    myTeam = battle.mainViewTeam;
    isAwaitingRewards = true;

    const BattleResultType result = GetBattleOutcome(battle, stage->resultStatus);
    const bool isWon = result == BattleResultType::Win;
    const bool isDraw = result == BattleResultType::Draw;
    winBg->SetActive(isWon);
    loseBg->SetActive(!isWon && !isDraw);
    drawBg->SetActive(isDraw);
    if (isWon) UIHelper::New(ViewNames::Components::ConfettiLayer, winBg);
    ShowResult(battle, result);
    teamHolder->Show(*stage->battleGameInfo, myTeam, result);
}

// Rewards

void BattleResultController::OnFrame() {
    if (!isAwaitingRewards) return;
    constexpr double rewardsTimeout = 20;
    silence.Step(rewardsTimeout); // disconnects if the server stays silent for that long
    ReceiveLateRewards();
    // Looks in the profile, not at the connection, so it also finds rewards that were stored there
    // before this screen opened.
    TakeRewards();
    // TakeRewards may just have cleared the flag, so the circle vanishes in the same frame.
    countingCircle->SetActive(isAwaitingRewards && BattleConnectorV2::Instance()->IsConnected());
}

/// The battle's processor is gone, but the connection stays open until the rewards arrive.
void BattleResultController::ReceiveLateRewards() {
    // Empties the queue. Messages without a reward are dropped, and a later reward replaces an
    // earlier one.
    while (const auto response = BattleConnectorV2::Instance()->PopJson()) {
        if (const auto reward = response->GetReward())
            LocalPlayerProfile::Instance()->jLastBattleReward = *reward;
    }
}

void BattleResultController::TakeRewards() {
    // Moves the message out of the profile, so that the next result screen can't take it for its
    // own.
    const Json message = std::exchange(LocalPlayerProfile::Instance()->jLastBattleReward, {});
    if (message.IsNone()) return;
    isAwaitingRewards = false;
    BattleConnectorV2::Instance()->Disconnect();
    rewards = BattleRewards::Read(message, myTeam);
    if (rewards.rating) ShowRating(*rewards.rating);
}

// Pages

void BattleResultController::OnConfirm() {
    constexpr double pause = 1.5; // so that nobody skips a page by accident
    // A refused click doesn't restart the pause: after a page opens at 0 s, a click at 1 s is
    // ignored, but one at 1.6 s counts.
    if (Clock::RealTime() - lastClickedAt < pause) return;
    lastClickedAt = Clock::RealTime();
    // If the next page has nothing to show, the checks fall through to Leave. The chest can only
    // follow the rewards page.
    if (page == Page::Team && !rewards.items.empty()) return ShowPage(Page::Rewards);
    if (page == Page::Rewards && rewards.HasChest()) return ShowPage(Page::Chest);
    if (page == Page::Chest && !chestHolder->IsOpen()) return; // the chest is still opening
    Leave();
}

void BattleResultController::ShowPage(Page next) {
    page = next;
    teamHolder->GetObject()->SetActive(false);
    rewardHolder->SetActive(page == Page::Rewards);
    if (page == Page::Chest) return chestHolder->Open(rewards);

    if (auto* audio = Locator<IAudioService>::Instance()) audio->PlaySfxSound(SoundNames::Reward);
    const auto growReward = [](RewardItemView& view, const BattleRewardItem& item, int index) {
        view.Setup(item.ToRewardInfo());
        // Read before the view shrinks to nothing, since the tween has to bring it back to this
        // size.
        const Vec2 scale = view.GetTransform()->GetLocalScale();
        view.GetTransform()->SetLocalScale({0, 0});
        // Lets the items pop up one after another: the first starts after 0.2 s, the fourth after
        // 0.56 s.
        const float delay = 0.2f + 0.12f * static_cast<float>(index);
        Tween::ScaleTo(&view, scale, 0.3f).Delay(delay).Ease(Ease::OutBack);
    };
    CommonUtil::ShowCachedViews<RewardItemView>(prefabReward, rewards.items, rewardViews, growReward);
    const std::vector<BattleRewardItem> extra = rewards.GetExtra();
    if (!extra.empty()) ShowExtra(extra);
}

void BattleResultController::Leave() {
    // More clicks, or the timer from OnFirstFrame, can get here before the scene changes. The home
    // stage must not be pushed twice.
    if (isLeaving) return;
    isLeaving = true;
    LocalPlayerProfile::Instance()->PushHomeStage();
    Main::LoadScene(SceneNames::Transitioning);
}
