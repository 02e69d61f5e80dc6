/*
 * Fills a gear card from an optional record and shows only the parts that apply to it. Setup hands
 * the record to the base class first, because FillStats and the click handlers read it back
 * through GetData() instead of taking it as an argument. Clicks leave through the callbacks in the
 * header.
 */
#include "ui/goods/GearView.h"

#include "app/util/CommonExtensions.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/UIHelper.h"

#include <fmt/format.h>

REFLECT(GearView, BaseGearView) {
    OPTIONAL(selectedObject, emptyObject, buttonClear, buttonSelect, fullLevelText, nameText, descriptionText,
             bonusText, successRateText, finalSuccessRateText);
    FIELDS(statViews);
    METHODS(OnClick, OnClickClear, OnSelect);
}

static const GearConfig& Config() {
    return RemoteConfigRoot::Current().gear;
}

void GearView::Setup(const std::optional<GearRecord>& gear) {
    BaseGearView::Setup(gear);
    // Filling a card again deselects it, so call SetSelected after Setup, not before.
    SetSelected(false);
    CommonExtensions::SetActive(emptyObject, !gear);
    CommonExtensions::SetActive(buttonClear, gear.has_value());
    // The callback is looked at only here, so `onSelect` has to be assigned before Setup for the
    // button to appear.
    CommonExtensions::SetActive(buttonSelect, bool(onSelect));
    // Runs before the early return so that an emptied slot also loses the stat rows of its former
    // gear.
    FillStats();
    if (!gear) return;

    CommonExtensions::SetText(nameText, gear->GetName());
    CommonExtensions::SetText(descriptionText, gear->GetDescription());
    CommonExtensions::SetText(fullLevelText, LocText::Format("locid.battle.level", {gear->level}));
    // The gear's bonus counts steps, and the config says how many percent each is worth: 5 in the
    // config and 2 on the gear give "+10%".
    const int bonus = Config().bonus * gear->bonus;
    CommonExtensions::SetText(bonusText, fmt::format("+{}%", bonus));
    CommonExtensions::SetActive(bonusText, bonus != 0);
    const double rate = Config().GetSuccessRate(gear->type, gear->level);
    CommonExtensions::SetText(successRateText, rate > 0 ? fmt::format("{}%", rate) : "");
    // The bonus is added in percentage points, not multiplied: a rate of 40 with a bonus of 10
    // shows 50. A rate of 0 blanks both texts.
    CommonExtensions::SetText(finalSuccessRateText, rate > 0 ? fmt::format("{}%", rate + bonus) : "");
    // There is no tooltip for "rune", so this removes it: the card shows everything itself.
    if (auto* tip = GetComponent<TooltipSource>()) tip->type = "rune";
}

void GearView::FillStats() {
    if (!UIHelper::HasEntries(statViews)) return;
    std::vector<GearConfig::StatChange> changes;
    for (const GearConfig::StatChange& change : Config().stats) {
        // Several changes can match one type and level, and each gets its own row. Without a gear
        // nothing matches, so the list is resized to 0.
        if (GetData() && change.id == GetData()->type && change.level == GetData()->level)
            changes.push_back(change);
    }
    UIHelper::ResizeListEntries(statViews, static_cast<int>(changes.size()));
    for (std::size_t i = 0; i < changes.size(); ++i) {
        const GearConfig::StatChange& change = changes[i];
        const char* const color = change.change > 0 ? "positive-dark" : "danger-dark";
        Inside<Label>(*statViews[i]).SetText(fmt::format("<color={}>{}</color>", color, change.GetText()));
        Inside<Image>(*statViews[i]).SetSprite(UIHelper::Assets().statIcons->Find(change.stat));
    }
}

bool GearView::IsSelected() const {
    // In a layout without `selectedObject` this is false, whatever SetSelected was given.
    return selectedObject && selectedObject->IsActive();
}
void GearView::SetSelected(bool value) {
    CommonExtensions::SetActive(selectedObject, value);
}
void GearView::SetUsable(bool isUsable) {
    auto& group = Inside<CanvasGroup>(*this);
    group.SetAlpha(isUsable ? 1 : 0.6f);
    group.SetInteractable(isUsable);
}

void GearView::OnClickClear() {
    // This has to be a copy taken before Setup empties the card. The listeners then find the slot
    // already empty, and still get the gear that was in it.
    const std::optional<GearRecord> cleared = GetData();
    Setup(std::nullopt);
    if (cleared) onClear(this, *cleared);
}

void GearView::OnSelect() {
    if (GetData()) onSelect(*GetData());
}
