/*
 * Fills one slot with an item's picture and its shortened amount. SetInfo converts the amount to
 * its display form first, then formats it, and uses that number both as a token for the localized
 * text and in the fallback.
 */
#include "battle/result/DroppedItemSlotView.h"

#include "app/util/CommonExtensions.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "localization/LocalizedText.h"
#include "models/economy/ArtifactsData.h"
#include "models/economy/CurrencyAmount.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(DroppedItemSlotView, Component) {
    FIELDS(rewardAmountText, itemIcon);
}

// The first match wins, in the order currency, chest, general and artifact icons. An id that none
// of them knows gets the empty sprite.
static DefaultAssets::SpritePtr FindIcon(const std::string& id) {
    const DefaultAssets& assets = UIHelper::Assets();
    for (const auto& icons : {assets.currencyIcons, assets.chestIcons, assets.generalIcons}) {
        if (auto found = icons->Find(id)) return found;
    }
    const auto artifact = assets.artifacts->GetSprite(ArtifactItem{.id = id}.GetSpriteName());
    return artifact ? artifact : assets.emptySprite;
}

void DroppedItemSlotView::SetInfo(const std::string& id, int amount) {
    const CurrencyAmount shown = CurrencyAmount{id, static_cast<double>(amount)}.ToDisplay();
    const std::string number = CommonExtensions::FormatShortNumber(shown.amount);
    // An item without a localized name shows only its amount, next to its picture.
    rewardAmountText->fallback = "×" + number;
    rewardAmountText->SetLocalization("locid.reward.item." + id, {number});
    itemIcon->SetSprite(FindIcon(id));
}
