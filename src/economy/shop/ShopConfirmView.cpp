/*
 * Fills the question from the caller's data and offers one of three ways to pay: from the balance,
 * with the wallet or on the website. The data stays in viewData because the buttons need it later:
 * paying runs its callback with the price, and the website button reads the article's sku. The pay
 * button is checked again whenever a followed balance changes.
 */
#include "economy/shop/ShopConfirmView.h"

#include "config/AppFlags.h"
#include "economy/shop/StoreItemView.h"
#include "economy/shop/ZemboPayView.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/net/Address.h"
#include "engine/platform/Browser.h"
#include "engine/ui/Button.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "store/config/RemoteConfigState.h"
#include "ui/framework/Follow.h"
#include "ui/goods/PriceView.h"
#include "ui/goods/RarityView.h"

#include <utility>

REFLECT(ShopConfirmView, BaseUIView) {
    FIELDS(textTitle, textDesc, rarityView, mainImage, storeItemView, costView, zemboPayView, buttonPay,
           buttonGotoStore);
    METHODS(OnSubmit, GoToZemboStore);
}

void ShopConfirmView::OnFirstFrame() {
    Follow<CurrencyData>(this, &ShopConfirmView::CheckBalance);
    zemboPayView->onBalanceRead.Add(this, &ShopConfirmView::CheckBalance);
}

void ShopConfirmView::OnBeforeShow(const ShopConfirmData& data) {
    viewData = data;
    textTitle->SetText(data.title);
    textDesc->SetText(data.desc);
    rarityView->Setup(data.rarity);
    mainImage->GetObject()->SetActive(data.sprite != nullptr);
    mainImage->SetSprite(data.sprite);
    Inside<Label>(*buttonPay).SetText(data.verb.empty() ? LocText::Get("locid.buy") : data.verb);

    // Articles are paid with the player's wallet or on the store's website, everything else from the balance.
    const bool isArticle = data.storeItem.has_value();
    const bool hasWallet = AppFlags::IsZemboIdEnabled;
    // An article with the wallet enabled shows the article card and the pay button. With the
    // wallet disabled, the store button replaces the pay button. Anything else shows only the pay
    // button.
    storeItemView->GetObject()->SetActive(isArticle);
    buttonPay->GetObject()->SetActive(!isArticle || hasWallet);
    buttonGotoStore->GetObject()->SetActive(isArticle && !hasWallet);
    if (isArticle) storeItemView->Setup(*data.storeItem);
    if (!isArticle) {
        costView->Show(data.price);
        if (GameServerAPI::Store()->GetCurrencies()->IsOutdated())
            GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    } else if (hasWallet) {
        zemboPayView->Setup(data.price.amount);
    } else {
        costView->Show(data.price, std::nullopt); // without a balance
    }
    // The view is reused, so the button may still be in the state that an earlier question left.
    CheckBalance();
}

void ShopConfirmView::CheckBalance() {
    buttonPay->SetInteractable(costView->IsAffordable());
}

void ShopConfirmView::OnSubmit() {
    // Takes the callback out of viewData, so that a second submit doesn't find the same purchase
    // again. The price stays there for the call below.
    const auto onAgreed = std::exchange(viewData.callback, {});
    Hide();
    EventSystem::BlockHastyInput(); // further taps aren't meant for the page below
    onAgreed(viewData.price);
}

void ShopConfirmView::GoToZemboStore() {
    const auto config = GameServerAPI::Store()->GetRemoteConfigState();
    const std::string recommended = config->VantuIdRecommendUrl();
    // A recommended page takes precedence and is opened as it is, without the sku.
    if (!recommended.empty()) {
        Browser::Open(recommended);
        return;
    }
    const std::string root = config->StoreRoot();
    // Roots ending in "store" and in "store/" both give "store/" before the sku.
    const char* const slash = root.ends_with('/') ? "" : "/";
    // storeItem has a value here because OnBeforeShow shows this button only for articles. The sku
    // is escaped so that its characters can't alter the path.
    Browser::Open(root + slash + Address::EscapePathPart(viewData.storeItem->item.sku));
}
