#include "ui/goods/RewardPopup.h"

#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "config/SoundNames.h"
#include "config/ViewNames.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/ui/GridGroup.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/RewardItemView.h"

#include <algorithm>

REFLECT(RewardPopup, BaseUIView) {
    FIELDS(backgroundSuccess, ribbon, titleText, messageText, centerText, rewards, entries);
    METHODS(DelayHide);
}

/// All kinds in one row, and equal things as one.
static std::vector<RewardInfo> ListAll(const RewardPopupData& data) {
    std::vector<RewardInfo> all;
    const auto add = [&](const RewardInfo& reward) {
        const auto same = std::ranges::find_if(all, [&](const RewardInfo& one) {
            return one.itemType == reward.itemType && one.itemInfo.id == reward.itemInfo.id;
        });
        if (same == all.end()) {
            all.push_back(reward);
        } else {
            same->itemInfo.amount += reward.itemInfo.amount;
        }
    };
    for (const CurrencyAmount& one : data.currencies)
        add({RewardItemType::currency, {one.id, one.AmountInt()}});
    for (const ArtifactItem& one : data.artifacts) add({RewardItemType::artifact, {one.id, one.amount}});
    std::ranges::for_each(data.others, add);
    if (data.bonusSpin > 0) add({RewardItemType::bonus_spin, {RewardItemType::bonus_spin, data.bonusSpin}});
    return all;
}

void RewardPopup::OnBeforeShow(const RewardPopupData& data) {
    if (isSeen) {
        waiting.push_back(data);
        return;
    }
    isSeen = true;
    viewData = data;
    startTime = Clock::RealTime();
    Fill();
    LeapIn();
}

void RewardPopup::Fill() {
    backgroundSuccess->SetActive(viewData.success);
    static constexpr LocText::Text usualTitle{"locid.result.rewards", "Rewards"};
    titleText->SetText(viewData.title.empty() ? usualTitle() : viewData.title);
    ribbon->SetActive(viewData.success || !viewData.title.empty());
    messageText->SetText(viewData.message);
    centerText->SetText(viewData.centerMessage);
    const std::vector<RewardInfo> all = ListAll(viewData);
    UIHelper::ResizeListEntries(entries, static_cast<int>(all.size()));
    for (std::size_t i = 0; i < all.size(); ++i) entries[i]->Setup(all[i]);
    Arrange(static_cast<int>(all.size()));
}

void RewardPopup::Arrange(int count) {
    constexpr int few = 4; // have room to be large
    const float size = count <= few ? 1.4f : 1;
    rewards->GetTransform()->SetLocalScale({size, size});
    constexpr int longest = 6;
    const int rows = std::max((count + longest - 1) / longest, 1);
    rewards->count = std::max((count + rows - 1) / rows, 1);
    rewards->MarkLayout();
}

void RewardPopup::LeapIn() {
    auto* audio = Locator<IAudioService>::Instance();
    if (audio && viewData.success) audio->PlaySfxSound(SoundNames::Reward);
    float delay = 0.2f;
    for (const Ref<RewardItemView>& entry : entries) {
        Tween::StopAll(entry->GetTransform());
        entry->GetTransform()->SetLocalScale({0, 0});
        Tween::ScaleTo(entry, {1, 1}, 0.35f).Ease(Ease::OutBack).Delay(delay);
        delay += 0.12f;
    }
}

void RewardPopup::DelayHide() {
    constexpr double shortest = 0.5;
    if (Clock::RealTime() - startTime >= shortest) Hide();
}

bool RewardPopup::OnBack() {
    DelayHide();
    return true;
}

void RewardPopup::OnHided() {
    isSeen = false;
    const Callback<> onHidden = std::move(viewData.onHidden);
    viewData = {};
    if (!waiting.empty()) {
        const RewardPopupData next = std::move(waiting.front());
        waiting.pop_front();
        UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = next});
    }
    onHidden();
}
