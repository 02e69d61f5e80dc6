#include "ui/goods/RewardPopup.h"

#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "config/SoundNames.h"
#include "config/ViewNames.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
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

/// Returns all kinds of rewards in one list, and adds up equal ones.
static std::vector<RewardInfo> MergeRewards(const RewardPopupData& data) {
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
    if (isShowing) {
        waiting.push_back(data);
        return;
    }
    isShowing = true;
    viewData = data;
    startTime = Clock::RealTime();
    Fill();
    LeapIn();
}

void RewardPopup::Fill() {
    backgroundSuccess->SetActive(viewData.success);
    static constexpr LocText::Text defaultTitle{"locid.result.rewards", "Rewards"};
    titleText->SetText(viewData.title.empty() ? defaultTitle() : viewData.title);
    messageText->SetText(viewData.message);
    centerText->SetText(viewData.centerMessage);
    const std::vector<RewardInfo> all = MergeRewards(viewData);
    count = static_cast<int>(all.size());
    ribbon->SetActive(count > 0 || !viewData.title.empty());
    UIHelper::ResizeListEntries(entries, count);
    for (std::size_t i = 0; i < all.size(); ++i) entries[i]->Setup(all[i]);
}

/// The scale of the entries if they are spread over this many rows. `room` is how many entries of normal size
/// fit into the area, horizontally and vertically.
static float FindSize(int count, int rows, Vec2 room) {
    const int longest = (count + rows - 1) / rows; // rounded up
    return std::min(room.x / static_cast<float>(longest), room.y / static_cast<float>(rows));
}

/// The number of rows with which the entries are largest.
static int FindRowCount(int count, Vec2 room) {
    int rows = 1;
    while (FindSize(count, rows + 1, room) > FindSize(count, rows, room)) ++rows;
    return rows;
}

/// The positions of the entries relative to the centre, in units of an entry's size. The rows differ in
/// length by one entry at most.
static std::vector<Vec2> FindPlaces(int count, int rows) {
    std::vector<Vec2> places;
    for (int row = 0; row < rows; ++row) {
        // Spreads the entries evenly: 5 in 2 rows become 2 and 3.
        const int first = count * row / rows;
        const int end = count * (row + 1) / rows;
        const int length = end - first;
        // The rows, and the entries of each row, are one unit apart, with the centre at 0.
        const float y = static_cast<float>(rows - 1 - 2 * row) / 2;
        for (int i = 0; i < length; ++i) {
            const float x = static_cast<float>(2 * i + 1 - length) / 2;
            places.push_back({x, y});
        }
    }
    return places;
}

/// Scales an object up from nothing to slightly more than its normal size, and back to that.
static void Leap(Transform* thing, float delay) {
    Tween::StopAll(thing);
    thing->SetLocalScale({0, 0});
    Tween::ScaleTo(thing, {1, 1}, 0.4f).Ease(Ease::OutBack).Delay(delay);
}

void RewardPopup::LeapIn() {
    auto* audio = Locator<IAudioService>::Instance();
    if (audio && viewData.success) audio->PlaySfxSound(SoundNames::Reward);
    Leap(ribbon->GetTransform(), 0);
    Leap(centerText->GetTransform(), 0);
    if (count > 0) ArrangeEntries();
}

void RewardPopup::ArrangeEntries() {
    constexpr Vec2 gap = {20, 20};
    // LeapIn calls this only if there are entries.
    const Vec2 step = entries[0]->GetObject()->GetRectTransform()->GetSize() + gap;
    const Vec2 room = rewards->GetRectTransform()->GetSize() / step;
    const int rows = FindRowCount(count, room);
    constexpr float largestScale = 1.5f;
    const float scale = std::min(FindSize(count, rows, room), largestScale);
    rewards->GetTransform()->SetLocalScale({scale, scale});

    // The more entries there are, the faster they follow one another.
    const float interval = std::min(0.12f, 1.2f / static_cast<float>(count));
    float delay = 0.2f;
    const std::vector<Vec2> places = FindPlaces(count, rows);
    for (std::size_t i = 0; i < places.size(); ++i) {
        RectTransform* rect = entries[i]->GetObject()->GetRectTransform();
        Leap(rect, delay);
        rect->SetAnchoredPosition({});
        rect->GetObject()->SetAsFirstSibling(); // emerges from behind the others
        Tween::MoveAnchoredTo(rect, places[i] * step, 0.4f).Ease(Ease::OutCubic).Delay(delay);
        delay += interval;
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

void RewardPopup::OnPlayerChanged() {
    waiting.clear();
    Hide();
}

void RewardPopup::OnHided() {
    isShowing = false;
    const Callback<> onHidden = std::move(viewData.onHidden);
    viewData = {};
    if (!waiting.empty()) {
        const RewardPopupData next = std::move(waiting.front());
        waiting.pop_front();
        UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = next});
    }
    onHidden();
}
