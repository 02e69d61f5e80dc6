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
    OPTIONAL(badge, singleReward, objSelected, buttonClaim, rewardViews, normalRewardClaimed,
             panelPremiumReward, premiumRewardViews, premiumRewardClaimed, objPremiumLocked);
    METHODS(OnClick, OnClickClaim);
}

using namespace CommonExtensions;

void QuestView::Setup(const QuestItem& quest) {
    data = quest;
    const auto known = GameServerAPI::Store()->GetQuests();
    const bool isClaimable = known->IsClaimable(data);
    textDesc->SetText(LocText::Get(data.description));
    textProgress->SetText(FormatShortNumber(data.currentProgress) + "/" +
                          FormatShortNumber(data.targetProgress));
    sliderProgress->SetValueSilently(data.targetProgress > 0 ? static_cast<float>(data.currentProgress) /
                                                                   static_cast<float>(data.targetProgress)
                                                             : 0);
    SetActive(objClaimed, data.IsReached() && known->IsDone(data));
    SetActive(buttonClaim, isClaimable);
    if (badge) badge->SetDot(isClaimable);
    ShowRewards(*known);
}

static void Fill(std::vector<Ref<RewardItemView>>& views, const std::vector<RewardItem>& rewards) {
    if (!UIHelper::HasEntries(views)) return;
    UIHelper::ResizeListEntries(views, static_cast<int>(rewards.size()));
    for (std::size_t i = 0; i < rewards.size(); ++i) views[i]->Setup(rewards[i]);
}

void QuestView::ShowRewards(const QuestsData& known) {
    const bool isPremium = known.isPremiumActivated;
    if (singleReward) {
        const auto& best = isPremium && !data.premiumRewards.empty() ? data.premiumRewards : data.rewards;
        SetActive(singleReward, !best.empty());
        if (!best.empty()) singleReward->Setup(best.front());
    }
    Fill(rewardViews, data.rewards);
    Fill(premiumRewardViews, data.premiumRewards);
    SetActive(normalRewardClaimed, data.isClaimed);
    SetActive(premiumRewardClaimed, data.isPremiumClaimed);
    SetActive(panelPremiumReward,
              !data.premiumRewards.empty() && RemoteConfigRoot::Current().battlePass.premiumEnable);
    SetActive(objPremiumLocked, !isPremium);
}

void QuestView::SetSelected(bool value) {
    SetActive(objSelected, value);
}

void QuestView::OnClickClaim() {
    QuestClaim::One(change, data);
}
