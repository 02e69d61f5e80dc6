/*
 * Lets the player pick two gears of the same type and level from a list and merge them. The two
 * source slots hold the whole selection: the usable cards, the preview, the price, the chance and
 * the button are all derived from them in UpdateUI, so it must run after each change of a slot.
 * FillData rebuilds the list from the store and brings the slots up to date with it. An upgrade
 * goes through GearPanel::Send, and its outcome ends in a popup and empty slots.
 */
#include "economy/bag/GearUpgradeView.h"

#include "config/ViewNames.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/texts/GoodsTexts.h"
#include "roster/GearsLoader.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/GearView.h"
#include "ui/goods/PriceView.h"
#include "ui/goods/RewardPopupData.h"
#include "ui/loading/EntryList.h"
#include "ui/widgets/motion/Hop.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(GearUpgradeView, GearPanel) {
    FIELDS(list, source1, source2, dest, hint, offer, baseRateText, totalRateText, costView, buttonUpgrade);
    METHODS(OnClickUpgrade, Load);
}

static const GearConfig& Config() {
    return RemoteConfigRoot::Current().gear;
}

static bool Contains(const GearView& slot, const GearRecord& gear) {
    // Compares only the ids, so a slot still matches a gear whose other values have changed since
    // it was put there. An empty slot matches nothing.
    return slot.GetData() && slot.GetData()->id == gear.id;
}

/// Shows the current record of the gear in this slot, or empties the slot if the gear no longer exists.
static void UpdateSlot(GearView& slot, const std::vector<GearRecord>& gears) {
    const auto current =
        std::ranges::find_if(gears, [&](const GearRecord& gear) { return Contains(slot, gear); });
    slot.Setup(current == gears.end() ? std::nullopt : std::optional(*current));
}

void GearUpgradeView::OnCreated() {
    GearPanel::OnCreated();
    for (const Ref<GearView>& slot : {source1, source2}) slot->onClear.Set(this, &GearUpgradeView::UpdateUI);
    ResetSlots();
}

void GearUpgradeView::OnFirstFrame() {
    Follow<GearsData>(this, &GearUpgradeView::OnGearsChanged);
}

void GearUpgradeView::OnTypeSelected() {
    // This empties the slots even if the same type is selected again, so a gear must be put into a
    // slot after the type is selected, as ToggleGear does.
    ResetSlots();
    Load();
}

Task<> GearUpgradeView::Load() {
    if (GameServerAPI::Store()->GetGears()->IsOutdated()) GearsLoader::Instance()->Fetch();
    FillData();
    if (!GearsLoader::Instance()->IsFetching()) co_return;
    const Wait reading = Until([] { return !GearsLoader::Instance()->IsFetching(); });
    co_await reading;
    // Needed even though the page follows GearsData: while the loader is busy, OnGearsChanged
    // ignores changes once the list has rows, so the gears of the later pages would be missing.
    FillData();
}

void GearUpgradeView::OnGearsChanged() {
    // The store has only the first pages until the loader is done, so the old list is more complete.
    if (!GearsLoader::Instance()->IsFetching() || list->GetItemCount() == 0) FillData();
}

void GearUpgradeView::FillData() {
    // Works on a copy, since the filter and the sorting below must not change the store's own
    // list.
    std::vector<GearRecord> gears = GameServerAPI::Store()->GetGears()->items;
    std::erase_if(gears, [&](const GearRecord& gear) { return gear.type != gearType; });
    // A stable sort keeps gears that compare as equal in the store's order, so they don't swap
    // places when the list is filled again.
    std::ranges::stable_sort(gears, &GearRecord::CompareByTypeAndLevel);
    // The slots come before the rows, because UpdateCard reads them to mark the selected cards. A
    // gear that was used up or is of another type isn't in `gears`, so its slot becomes empty.
    for (const Ref<GearView>& slot : {source1, source2}) UpdateSlot(*slot, gears);
    const auto showRow = [this](const DynamicScrollerCellView& cell, const GearRecord& gear) {
        auto& card = Inside<GearView>(cell);
        card.Setup(gear);
        card.onClick.Set(this, &GearUpgradeView::OnClickGear);
        UpdateCard(card);
    };
    list->Show<DynamicScrollerCellView>(std::move(gears), showRow);
    using enum LoadingScrollerMode;
    const bool isFetching = GearsLoader::Instance()->IsFetching();
    // An empty list can mean two things. If the data is up to date, the player has no gears of
    // this type, and the list stays as Show left it. If the data is outdated, the gears are either
    // still on their way or couldn't be loaded.
    if (list->GetItemCount() == 0 && GameServerAPI::Store()->GetGears()->IsOutdated())
        list->SetMode(isFetching ? Loading : Failed);
    UpdateUI();
}

void GearUpgradeView::ToggleGear(const GearRecord& gear) {
    // This must come first, since selecting a type empties both slots and would remove a gear that
    // was just put there. It also allows other pages to pass a gear of any type.
    if (gear.type != gearType) SelectType(gear.type);
    GearView* const slots[] = {source1.Get(), source2.Get()};
    const auto containing =
        std::ranges::find_if(slots, [&](const GearView* slot) { return Contains(*slot, gear); });
    const auto empty = std::ranges::find_if(slots, [](const GearView* slot) { return !slot->GetData(); });
    // For example, with A and B in the slots, toggling A empties the first slot, and toggling C
    // then fills it. If both slots are full and the gear is in neither, nothing changes, so the
    // player has to remove one first.
    if (containing != std::end(slots)) {
        (*containing)->Setup(std::nullopt);
    } else if (empty != std::end(slots)) {
        (*empty)->Setup(gear);
        Hop(*empty);
    }
    UpdateUI();
}

void GearUpgradeView::OnClickGear(GearView* card) {
    ToggleGear(*card->GetData());
}

void GearUpgradeView::ResetSlots() {
    source1->Setup(std::nullopt);
    source2->Setup(std::nullopt);
    UpdateUI();
}

const std::optional<GearRecord>& GearUpgradeView::GetChosenGear() const {
    return source1->GetData() ? source1->GetData() : source2->GetData();
}

void GearUpgradeView::UpdateUI() {
    // The rows need an update too, because the first chosen gear decides which other cards can be
    // used.
    for (const DynamicScrollerCellView* cell : list->GetRows<DynamicScrollerCellView>())
        UpdateCard(Inside<GearView>(*cell));
    const std::optional<GearRecord>& chosen = GetChosenGear();
    dest->GetObject()->SetActive(chosen.has_value());
    dest->Setup(chosen ? std::optional(chosen->GetNextLevel()) : std::nullopt);
    hint->SetActive(!chosen);
    offer->SetActive(chosen.has_value());
    // One gear is enough for the preview and the price, but the upgrade needs both.
    buttonUpgrade->SetInteractable(source1->GetData() && source2->GetData());
    if (chosen) UpdateOffer(*chosen);
}

void GearUpgradeView::UpdateCard(GearView& card) const {
    // The card must already have a gear. FillData sets up each row before it calls this.
    const GearRecord& gear = *card.GetData();
    const std::optional<GearRecord>& chosen = GetChosenGear();
    card.SetSelected(Contains(*source1, gear) || Contains(*source2, gear));
    const int highestUpgradableLevel = Config().GetHighestUpgradeLevel();
    const bool canBeUpgraded = gear.level <= highestUpgradableLevel;
    const bool fitsChosen = !chosen || chosen->level == gear.level;
    // For example, if level 4 is the highest that can be upgraded, a level 5 card is never usable.
    // Once a level 3 gear is chosen, only level 3 cards are, and after both slots are emptied,
    // levels up to 4 are usable again.
    card.SetUsable(canBeUpgraded && fitsChosen);
}

void GearUpgradeView::UpdateOffer(const GearRecord& gear) {
    if (const GearConfig::UpgradeCost* cost = Config().FindUpgradeCost(gear.level))
        costView->Show({cost->itemId, static_cast<double>(cost->amount)});
    const double rate = Config().GetSuccessRate(gear.type, gear.level);
    // Adds up the bonus of the gears in the slots, so the total can rise when the second one is
    // added. For example, with a base rate of 50, a configured bonus of 5 and gears with bonuses 1
    // and 2, the labels show 50% and 50 + 5 * 3 = 65%. If the rate is 0, both labels stay empty.
    int bonusSteps = 0;
    for (const Ref<GearView>& slot : {source1, source2}) {
        if (slot->GetData()) bonusSteps += slot->GetData()->bonus;
    }
    baseRateText->SetText(rate > 0 ? fmt::format("{}%", rate) : "");
    totalRateText->SetText(rate > 0 ? fmt::format("{}%", rate + Config().bonus * bonusSteps) : "");
}

static auto CountEqualGears(const GearRecord& gear) {
    const auto owned = GameServerAPI::Store()->GetGears();
    return std::ranges::count_if(owned->items, [&](const GearRecord& other) {
        return other.type == gear.type && other.level == gear.level;
    });
}

void GearUpgradeView::OnClickUpgrade() {
    if (!source1->GetData() || !source2->GetData()) return;
    const GearRecord upgraded = source1->GetData()->GetNextLevel();
    // The count is taken before the request, as the fallback in the handler needs it. For example,
    // if the player had two gears like the upgraded one and the store has three when the reply is
    // handled, the upgrade succeeded. If there are still two, it failed.
    const auto onReply = [this, upgraded, countBefore = CountEqualGears(upgraded)](const ActionPtr& action) {
        const auto reply = JsonRecord::Read<GearReply>(action->answer);
        // If the response lacks the result, check whether the player has one more such gear.
        const bool isComplete = reply && reply->userGear;
        OnUpgraded(isComplete ? reply->success : CountEqualGears(upgraded) > countBefore);
    };
    Send(StoreActions::Gear_Upgrade(source1->GetData()->id, source2->GetData()->id), {this, onReply});
}

void GearUpgradeView::OnUpgraded(bool hasSucceeded) {
    static constexpr LocText::Text success{"gear.upgrade.success", "Upgrade successful"};
    static constexpr LocText::Text failure{"gear.upgrade.failed", "Upgrade failed"};
    const RewardPopupData result{
        .success = hasSucceeded,
        .centerMessage = hasSucceeded ? success() : failure() + "\n" + LocText::Gear::MaybeNextTime()};
    UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = result});
    // Runs after a failure too, so another tap on the button sends nothing until two gears are
    // chosen again.
    ResetSlots();
}
