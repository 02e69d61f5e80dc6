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
    const bool isOffer = item.offerPrice.has_value();
    Show({.name = item.name,
          .description = item.description,
          .amount = isOffer ? item.offerAmount : item.amount,
          .isOffer = isOffer,
          .price = item.offerPrice.value_or(item.price),
          .offer1 = item.offerText1,
          .offer2 = item.offerText2,
          .icon = UIHelper::Assets().shopIcons->FindOrLast(item.id)});
}

void ShopItemView::OnClick() {
    onClick(this);
    const auto buy = [](const CurrencyAmount&) { Log::Error("No server sells items of the shop"); };
    UIManager::Instance()->Show(
        ViewNames::ShopConfirm,
        {.initData = ShopConfirmData{.title = data.name,
                                     .desc = data.description,
                                     .sprite = UIHelper::Assets().shopIcons->FindOrLast(data.id),
                                     .price = data.offerPrice.value_or(data.price),
                                     .callback = buy}});
}
