/*
 * Shows a store article as a card priced in USDC and reports it to analytics. Each call of Setup
 * sends one event, so call it only when an article is really being presented, not to redraw the
 * same data.
 */
#include "economy/shop/StoreItemView.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(StoreItemView, ShopCard) {
    METHODS(OnClick);
}

void StoreItemView::Setup(const ShopItemOffer& article) {
    data = article;
    const ShopItemOffer::ItemInfo& item = article.item;
    // Name and description are localization keys here, while a ShopItem's texts are shown as they
    // are.
    Show({.name = LocText::Get(item.name),
          .description = LocText::Get(item.description),
          .amount = item.quantity,
          .price = {CurrencyId::usdc, item.price},
          .bonusText1 = article.BonusText(),
          .icon = UIHelper::Assets().storeIcons->FindOrLast(article.GetIconTag())});
    const auto state = GameServerAPI::Store();
    // The gem balance and address are those known at this moment. Only the event gets the price as
    // a float, while the card keeps the original value.
    AnalyticManager::AddTrackEvent(AnalyticsEvents::GemShopClickView(
        item.sku, item.quantity, static_cast<float>(item.price),
        state->GetCurrencies()->GetAmountInt(CurrencyId::gem), state->GetLoginData()->identityAddress));
}
