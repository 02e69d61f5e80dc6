/*
 * Lets the player turn dust and gems into a gear of a chosen type and level. The type comes from
 * the tabs of GearPanel and the level from the selector. A change of either one, or of the
 * balances, leads to UpdateUI, which works out the price, the preview and the state of the button
 * anew. A tap on the button goes through GearPanel::Send, and the popup with the result opens
 * after a success.
 */
#include "economy/bag/GearCraftView.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "localization/LocText.h"
#include "models/economy/CurrencyData.h"
#include "store/actions/ShopActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/GearView.h"
#include "ui/goods/PriceView.h"
#include "ui/goods/RewardPopupData.h"
#include "ui/widgets/choices/EnumSelector.h"

#include <algorithm>

REFLECT(GearCraftView, GearPanel) {
    FIELDS(levelSelector, materialViews, dest, buttonCraft);
    METHODS(OnClickCraft);
}

void GearCraftView::OnCreated() {
    GearPanel::OnCreated();
    std::vector<OptionData> levels;
    for (int level = 1; level <= RemoteConfigRoot::Current().gear.GetHighestCraftLevel(); ++level)
        levels.push_back({LocText::Format("locid.battle.level", {level})});
    constexpr int firstLevel = 0;
    levelSelector->Setup(std::move(levels), firstLevel);
    levelSelector->onChanged.Set(this, &GearCraftView::UpdateUI);
}

void GearCraftView::OnFirstFrame() {
    Follow<CurrencyData>(this, &GearCraftView::UpdateUI);
}

int GearCraftView::GetLevel() const {
    // The selector's value counts from 0 but levels count from 1, so the first option, 0, is level
    // 1, and option 4 is level 5.
    return levelSelector->GetValue() + 1;
}

void GearCraftView::UpdateUI() {
    const GearConfig::CraftCost cost = RemoteConfigRoot::Current().gear.GetCraftCost(gearType, GetLevel());
    // The order is fixed by the layout: the first view is for dust and the second for gems. If
    // there are fewer than two views, at() throws.
    materialViews.at(0)->Show({CurrencyId::dust, static_cast<double>(cost.dust)});
    materialViews.at(1)->Show({CurrencyId::gem, static_cast<double>(cost.gem)});
    dest->Setup(GearRecord{.type = gearType, .level = GetLevel()});
    buttonCraft->SetInteractable(std::ranges::all_of(materialViews, &PriceView::IsAffordable));
}

void GearCraftView::OnClickCraft() {
    // Keeps the type and level of the moment of the tap, as the player may select others before
    // the response arrives.
    const auto showResult = [type = gearType, level = GetLevel()] { ShowCraftResult(type, level); };
    Send(StoreActions::Gear_Craft(gearType, GetLevel()), {this, showResult});
}

void GearCraftView::ShowCraftResult(const std::string& type, int level) {
    static constexpr LocText::Text title{"gear.craft.success", "Craft successful"};
    static constexpr LocText::Text message{"gear.craft.made", "New in your bag: {N}"};
    const GearRecord gear{.type = type, .level = level};
    const RewardPopupData result{.title = title(),
                                 .message = message({gear.GetTitle()}),
                                 .others = {{RewardItemType::gear, {gear.GetSpriteName(), 1}}}};
    UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = result});
}
