/*
 * Shows a ShopItem as a card and opens the purchase question when it's clicked. The item is copied
 * in Setup, because the click needs it later. Agreeing to the question only logs an error, and
 * nothing is bought.
 */
#include "economy/shop/ShopItemView.h"

#include "config/ViewNames.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Reflect.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/ShopConfirmData.h"

REFLECT(ShopItemView, ShopCard) {
    METHODS(OnClick);
}

void ShopItemView::Setup(const ShopItem& item) {
    data = item;
    // The offer price alone decides. With a price of 100 and an offer price of 80, the card shows
    // 80 and offerAmount, in the offer color. Without an offer price, it shows 100 and the usual
    // amount.
    const bool isSpecialOffer = item.offerPrice.has_value();
    Show({.name = item.name,
          .description = item.description,
          .amount = isSpecialOffer ? item.offerAmount : item.amount,
          .isSpecialOffer = isSpecialOffer,
          .price = item.offerPrice.value_or(item.price),
          .bonusText1 = item.offerText1,
          .bonusText2 = item.offerText2,
          .icon = UIHelper::Assets().shopIcons->FindOrLast(item.id)});
}

void ShopItemView::OnClick() {
    onClick(this);
    const auto buy = [](const CurrencyAmount&) { Log::Error("Can't buy shop items: no server sells them"); };
    // The price is chosen as in Setup, so the question names the same one as the card.
    const ShopConfirmData question{.title = data.name,
                                   .desc = data.description,
                                   .sprite = UIHelper::Assets().shopIcons->FindOrLast(data.id),
                                   .price = data.offerPrice.value_or(data.price),
                                   .callback = buy};
    UIManager::Instance()->Show(ViewNames::ShopConfirm, {.initData = question});
}
