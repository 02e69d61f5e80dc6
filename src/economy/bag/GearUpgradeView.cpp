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

static bool Holds(const GearView& slot, const GearRecord& gear) {
    return slot.GetData() && slot.GetData()->id == gear.id;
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
    ResetSlots();
    Load();
}

Task<> GearUpgradeView::Load() {
    if (GameServerAPI::Store()->GetGears()->IsOutdated()) GearsLoader::Instance()->Fetch();
    FillData();
    if (!GearsLoader::Instance()->IsFetching()) co_return;
    const Wait reading = Until([] { return !GearsLoader::Instance()->IsFetching(); });
    co_await reading;
    FillData();
}

void GearUpgradeView::OnGearsChanged() {
    // Until all pages are read, what is seen is nearer to the truth.
    if (!GearsLoader::Instance()->IsFetching() || list->GetItemCount() == 0) FillData();
}

void GearUpgradeView::FillData() {
    std::vector<GearRecord> gears = GameServerAPI::Store()->GetGears()->items;
    std::erase_if(gears, [&](const GearRecord& gear) { return gear.type != gearType; });
    std::ranges::stable_sort(gears, &GearRecord::CompareByTypeAndLevel);
    for (const Ref<GearView>& slot : {source1, source2}) {
        const auto held =
            std::ranges::find_if(gears, [&](const GearRecord& gear) { return Holds(*slot, gear); });
        slot->Setup(held == gears.end() ? std::nullopt : std::optional(*held));
    }
    list->Show<DynamicScrollerCellView>(std::move(gears),
                                        [this](const DynamicScrollerCellView& cell, const GearRecord& gear) {
                                            auto& card = Inside<GearView>(cell);
                                            card.Setup(gear);
                                            card.onClick.Set(this, &GearUpgradeView::OnClickGear);
                                            ShowCard(card);
                                        });
    using enum LoadingScrollerMode;
    const bool isReading = GearsLoader::Instance()->IsFetching();
    if (list->GetItemCount() == 0 && GameServerAPI::Store()->GetGears()->IsOutdated())
        list->SetMode(isReading ? Loading : Failed);
    UpdateUI();
}

void GearUpgradeView::Take(const GearRecord& gear) {
    if (gear.type != gearType) SelectType(gear.type);
    GearView* const slots[] = {source1.Get(), source2.Get()};
    const auto holding =
        std::ranges::find_if(slots, [&](const GearView* slot) { return Holds(*slot, gear); });
    const auto empty = std::ranges::find_if(slots, [](const GearView* slot) { return !slot->GetData(); });
    if (holding != std::end(slots)) {
        (*holding)->Setup(std::nullopt);
    } else if (empty != std::end(slots)) {
        (*empty)->Setup(gear);
        Hop(*empty);
    }
    UpdateUI();
}

void GearUpgradeView::OnClickGear(GearView* card) {
    Take(*card->GetData());
}

void GearUpgradeView::ResetSlots() {
    source1->Setup(std::nullopt);
    source2->Setup(std::nullopt);
    UpdateUI();
}

const std::optional<GearRecord>& GearUpgradeView::GetChosen() const {
    return source1->GetData() ? source1->GetData() : source2->GetData();
}

void GearUpgradeView::UpdateUI() {
    for (const DynamicScrollerCellView* cell : list->GetRows<DynamicScrollerCellView>())
        ShowCard(Inside<GearView>(*cell));
    const std::optional<GearRecord>& chosen = GetChosen();
    dest->GetObject()->SetActive(chosen.has_value());
    dest->Setup(chosen ? std::optional(chosen->GetNextLevel()) : std::nullopt);
    hint->SetActive(!chosen);
    offer->SetActive(chosen.has_value());
    buttonUpgrade->SetInteractable(source1->GetData() && source2->GetData());
    if (chosen) ShowOffer(*chosen);
}

void GearUpgradeView::ShowCard(GearView& card) const {
    const GearRecord& gear = *card.GetData();
    const std::optional<GearRecord>& chosen = GetChosen();
    card.SetSelected(Holds(*source1, gear) || Holds(*source2, gear));
    card.SetUsable(gear.level <= Config().GetHighestUpgradeLevel() &&
                   (!chosen || chosen->level == gear.level));
}

void GearUpgradeView::ShowOffer(const GearRecord& gear) {
    if (const GearConfig::UpgradeCost* cost = Config().FindUpgradeCost(gear.level))
        costView->Show({cost->itemId, static_cast<double>(cost->amount)});
    const double rate = Config().GetSuccessRate(gear.type, gear.level);
    int steps = 0;
    for (const Ref<GearView>& slot : {source1, source2})
        steps += slot->GetData() ? slot->GetData()->bonus : 0;
    baseRateText->SetText(rate > 0 ? fmt::format("{}%", rate) : "");
    totalRateText->SetText(rate > 0 ? fmt::format("{}%", rate + Config().bonus * steps) : "");
}

static auto CountLike(const GearRecord& gear) {
    const auto known = GameServerAPI::Store()->GetGears();
    return std::ranges::count_if(known->items, [&](const GearRecord& one) {
        return one.type == gear.type && one.level == gear.level;
    });
}

void GearUpgradeView::OnClickUpgrade() {
    if (!source1->GetData() || !source2->GetData()) return;
    const GearRecord hoped = source1->GetData()->GetNextLevel();
    const auto tell = [this, hoped, before = CountLike(hoped)](const ActionPtr& action) {
        const auto reply = JsonRecord::Read<GearReply>(action->answer);
        // An answer may leave out what has become of them. Then the bag tells.
        const bool isTold = reply && reply->userGear;
        OnUpgraded(isTold ? reply->success : CountLike(hoped) > before);
    };
    Send(StoreActions::Gear_Upgrade(source1->GetData()->id, source2->GetData()->id), {this, tell});
}

void GearUpgradeView::OnUpgraded(bool hasSucceeded) {
    static constexpr LocText::Text success{"gear.upgrade.success", "Upgrade successful"},
        failure{"gear.upgrade.failed", "Upgrade failed"};
    const RewardPopupData result{
        .success = hasSucceeded,
        .centerMessage = hasSucceeded ? success() : failure() + "\n" + LocText::Gear::MaybeNextTime()};
    UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = result});
    ResetSlots();
}
