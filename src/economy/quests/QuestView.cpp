/*
 * Shows a single quest and claims it, in two layouts that have different parts. Setup stores a
 * copy of the quest, which the click handlers, GetQuest and a later claim all use. Whether rewards
 * are claimable or done is asked of the store during Setup, so the view must be set up again after
 * a change.
 */
#include "economy/quests/QuestView.h"

#include "app/util/CommonExtensions.h"
#include "economy/quests/QuestClaim.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "localization/LocText.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/RewardItemView.h"
#include "ui/widgets/choices/AlertNumberController.h"

REFLECT(QuestView, Component) {
    FIELDS(textDesc, textProgress, sliderProgress, objClaimed);
    // Parts that one of the layouts may lack. Check them before calling their methods, as is done
    // for badge and singleReward; the SetActive helper is called without a check.
    OPTIONAL(badge, singleReward, objSelected, buttonClaim, rewardViews, normalRewardClaimed,
             panelPremiumReward, premiumRewardViews, premiumRewardClaimed, objPremiumLocked);
    METHODS(OnClick, OnClickClaim);
}

using namespace CommonExtensions;

void QuestView::Setup(const QuestItem& quest) {
    data = quest;
    const auto quests = GameServerAPI::Store()->GetQuests();
    const bool isClaimable = quests->IsClaimable(data);
    textDesc->SetText(LocText::Get(data.description));
    textProgress->SetText(FormatShortNumber(data.currentProgress) + "/" +
                          FormatShortNumber(data.targetProgress));
    const auto current = static_cast<float>(data.currentProgress);
    const auto target = static_cast<float>(data.targetProgress);
    // A target of 0 gives an empty bar instead of a division by zero; 30 of 120 gives 0.25.
    sliderProgress->SetValueSilently(target > 0 ? current / target : 0);
    SetActive(objClaimed, data.IsReached() && quests->IsDone(data));
    SetActive(buttonClaim, isClaimable);
    if (badge) badge->SetDot(isClaimable);
    ShowRewards(quests->isPremiumActivated);
}

static void Fill(std::vector<Ref<RewardItemView>>& views, const std::vector<RewardItem>& rewards) {
    // A layout without this list skips it.
    if (!UIHelper::HasEntries(views)) return;
    UIHelper::ResizeListEntries(views, static_cast<int>(rewards.size()));
    for (std::size_t i = 0; i < rewards.size(); ++i) views[i]->Setup(rewards[i]);
}

void QuestView::ShowRewards(bool isPremium) {
    if (singleReward) {
        // Premium rewards win only if the player has premium and the quest offers some. Otherwise
        // the first normal reward is shown, or nothing if there are none.
        const bool showsPremium = isPremium && !data.premiumRewards.empty();
        const std::vector<RewardItem>& best = showsPremium ? data.premiumRewards : data.rewards;
        SetActive(singleReward, !best.empty());
        if (!best.empty()) singleReward->Setup(best.front());
    }
    Fill(rewardViews, data.rewards);
    Fill(premiumRewardViews, data.premiumRewards);
    SetActive(normalRewardClaimed, data.isClaimed);
    SetActive(premiumRewardClaimed, data.isPremiumClaimed);
    // Doesn't depend on the player's premium: without it, the panel still shows the rewards,
    // together with the lock.
    SetActive(panelPremiumReward,
              !data.premiumRewards.empty() && RemoteConfigRoot::Current().battlePass.premiumEnable);
    SetActive(objPremiumLocked, !isPremium);
}

void QuestView::SetSelected(bool value) {
    SetActive(objSelected, value);
}

void QuestView::OnClickClaim() {
    // The request runs in this view's own change, which QuestHub::OnFrame checks through
    // IsClaiming before it reloads.
    QuestClaim::One(change, data);
}
