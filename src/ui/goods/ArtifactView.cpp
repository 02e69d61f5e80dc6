/*
 * Fills the parts of an artifact's layout from a copy of its record, and starts upgrading and
 * recharging. Setup stores the record first, since the progress, the buttons and the click
 * handlers read it from there. An upgrade is left to another view. A recharge goes through several
 * steps: the player confirms the price, the list is read again, and only if the price is still the
 * same is the recharge sent. Otherwise, the player is asked again with the new price. Both
 * requests go through the same ServerChange.
 */
#include "ui/goods/ArtifactView.h"

#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "localization/texts/GoodsTexts.h"
#include "localization/texts/WalletTexts.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/CurrencyView.h"
#include "ui/goods/ShopConfirmData.h"
#include "ui/widgets/choices/Accent.h"

#include <fmt/format.h>

// Only the prefix isn't optional. The other parts may be missing in a layout, so code that uses
// one directly has to check it first.
REFLECT(ArtifactView, Component) {
    FIELDS(prefix);
    OPTIONAL(icon, amountText, levelText, fullLevelText, nameText, effectText, descriptionText, usesText,
             selectedObject, upgradables, maxLevelObject, upgradeText, requirementText, sliderUpgrade,
             upgradeFee, rechargeFee, buttonUpgrade, buttonRecharge, buttonSelect);
    METHODS(OnClick, OnClickSelect, OnClickUpgrade, OnClickRecharge);
}

// Falls back to the empty sprite, so that a view that is reused doesn't keep the icon of the
// artifact it showed before.
static DefaultAssets::SpritePtr FindSprite(const ArtifactItem& item) {
    const auto sprite = UIHelper::Assets().artifacts->GetSprite(item.GetSpriteName());
    return sprite ? sprite : UIHelper::Assets().emptySprite;
}

// Can be called again to show another artifact or newer data. Set onSelect before, because the
// buttons are only updated from here.
void ArtifactView::Setup(const ArtifactItem& item) {
    data = item;
    CommonExtensions::SetSprite(icon, FindSprite(item));
    CommonExtensions::SetText(amountText, prefix + CommonExtensions::FormatShortNumber(item.amount));
    CommonExtensions::SetText(levelText, std::to_string(item.level));
    CommonExtensions::SetText(fullLevelText, LocText::Format("locid.battle.level", {item.level}));
    CommonExtensions::SetText(nameText, item.GetDisplayName());
    CommonExtensions::SetText(effectText, item.GetEffectText());
    CommonExtensions::SetText(descriptionText, item.GetDescription());
    constexpr const char* orange = "FF6329";
    constexpr const char* green = "3EBA3B";
    // Possible if the server lowers the limit during the day. The number of uses left is then negative.
    const bool isOverused = item.todayUsed > item.todayUseCap;
    // With a limit of 3, 2 uses leave a green "1/3", while 5 uses give an orange "-2/3". Exactly 3
    // uses are still green, as "0/3".
    const char* const color = isOverused ? orange : green;
    const int usesLeft = item.todayUseCap - item.todayUsed;
    CommonExtensions::SetText(usesText,
                              fmt::format("<color=#{}>{}</color>/{}", color, usesLeft, item.todayUseCap));
    if (rechargeFee) rechargeFee->Setup(item.rechargeFee);
    ShowProgress();
    ShowButtons();

    if (effectText) return; // the tooltip would only repeat it
    // The tooltip is found by the artifact's ID, so the source must be updated whenever the view
    // gets another artifact.
    auto* tip = CommonExtensions::GetOrAddComponent<TooltipSource>(this);
    tip->type = "artifact";
    tip->data = item.id;
}

// An artifact without an upgrade fee counts as fully upgraded: the parts for the next level are
// hidden, and the object for the maximum level appears.
void ArtifactView::ShowProgress() {
    const bool canGrow = data.upgradeFee.has_value();
    for (const Ref<SceneObject>& one : upgradables) one->SetActive(canGrow);
    CommonExtensions::SetActive(maxLevelObject, !canGrow);
    if (upgradeFee && canGrow) upgradeFee->Setup(*data.upgradeFee);
    CommonExtensions::SetText(upgradeText, LocText::Artifact::UpgradeTo({data.level + 1}));
    // The amounts are totals, so what the last upgrade needed is subtracted from both. With 14
    // artifacts, 10 at the last upgrade and 20 for the next one, the text is "4/10" and the slider
    // stands at 0.4.
    const int owned = data.amount - data.lastUpgradeAmount;
    const int needed = data.upgradeAmount - data.lastUpgradeAmount;
    CommonExtensions::SetText(requirementText, fmt::format("{}/{}", owned, needed));
    // If both thresholds are equal, there is nothing to divide by, and the slider stays empty.
    const float progress = needed > 0 ? static_cast<float>(owned) / static_cast<float>(needed) : 0;
    // Set silently, since this only displays a value and isn't an input by the player.
    if (sliderUpgrade) sliderUpgrade->SetValueSilently(progress);
}

// Visibility and interactability are separate: the upgrade button is shown as long as there is a
// next level, but can only be clicked if the upgrade is possible now.
void ArtifactView::ShowButtons() {
    CommonExtensions::SetActive(buttonSelect, bool(onSelect));
    CommonExtensions::SetActive(buttonUpgrade, data.upgradeFee.has_value());
    CommonExtensions::SetInteractable(buttonUpgrade, data.CanUpgrade());
    // Upgrading is the accented action only where the player can't select the artifact.
    SetAccent(buttonUpgrade, !onSelect);
    // Includes overused artifacts, for which the number of uses left is negative.
    const bool isUsedUp = data.todayUsed >= data.todayUseCap;
    const bool canRecharge = RemoteConfigRoot::Current().common.artifactRechargable;
    CommonExtensions::SetActive(buttonRecharge, isUsedUp && canRecharge);
    CommonExtensions::SetInteractable(buttonRecharge, data.rechargeable);
}

bool ArtifactView::IsSelected() const {
    return CommonExtensions::IsActive(selectedObject);
}
void ArtifactView::SetSelected(bool value) {
    CommonExtensions::SetActive(selectedObject, value);
}

void ArtifactView::OnClickUpgrade() {
    UIManager::Instance()->Show(ViewNames::UpgradeArtifact, {.initData = data});
}

void ArtifactView::OnClickRecharge() {
    AskToRecharge(data);
}

// The callback holds its own copy of the item. The view may get other data while the question is
// open, but the price to compare with must be the one the player saw.
void ArtifactView::AskToRecharge(const ArtifactItem& item) {
    const ShopConfirmData question{.title = LocText::Artifact::ConfirmRechargeTitle(),
                                   .desc = LocText::Artifact::ConfirmRechargeMessage(),
                                   .sprite = FindSprite(item),
                                   .price = item.rechargeFee,
                                   .verb = LocText::Artifact::ConfirmRechargeTitle(),
                                   .callback = {this, [this, item] { ReadPrice(item); }}};
    UIManager::Instance()->Show(ViewNames::ShopConfirm, {.initData = question});
}

void ArtifactView::ReadPrice(const ArtifactItem& agreed) {
    change.Send({StoreActions::Artifact_GetList()}, {this, [this, agreed] { OnPriceRead(agreed); }});
}

// Compares the fee in the store, which the request has just updated, with the agreed one. If they
// differ, the new record goes back to AskToRecharge, so the player agrees to each new price before
// it is paid.
void ArtifactView::OnPriceRead(const ArtifactItem& agreed) {
    const auto owned = GameServerAPI::Store()->GetArtifacts();
    const ArtifactItem* now = owned->Get(agreed.id);
    const bool hasNewPrice = now && now->rechargeFee != agreed.rechargeFee;
    // Also taken if the artifact isn't in the list: there is no other price to show then, and the
    // request is sent with the agreed ID.
    if (!hasNewPrice) return Recharge(agreed.id);
    ToastHelper::Show(LocText::Wallet::PriceChanged());
    // Ask only while this page is visible. Otherwise, the question would appear on top of another page.
    if (GetObject()->IsActiveInTree()) AskToRecharge(*now);
}

// Takes only the ID, as the price has been settled before. After a success, the currencies are
// loaded again, because the fee has changed the balance.
void ArtifactView::Recharge(const std::string& id) {
    const auto onRecharged = [] {
        ToastHelper::Show(LocText::Artifact::RechargeSuccess());
        GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    };
    // Reads both things that a recharge affects, the artifacts and the balance. The options below
    // request this after a refusal too, when the local data may be outdated.
    const auto reread = [] {
        return StoreActions::ListActions({StoreActions::Artifact_GetList(), StoreActions::GetCurrencies()});
    };
    change.Send({StoreActions::Artifact_Recharge(id)}, {this, onRecharged},
                {.reread = reread, .rereadsAfterRefusal = true});
}
