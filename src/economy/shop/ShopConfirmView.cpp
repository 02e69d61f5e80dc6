#include "economy/shop/ShopConfirmView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "ui/framework/Follow.h"
#include "ui/goods/PriceView.h"
#include "ui/goods/RarityView.h"

#include <utility>

REFLECT(ShopConfirmView, BaseUIView) {
    FIELDS(textTitle, textDesc, rarityView, mainImage, costView, buttonPay);
    METHODS(OnSubmit);
}

void ShopConfirmView::OnFirstFrame() {
    Follow<CurrencyData>(this, &ShopConfirmView::CheckBalance);
}

void ShopConfirmView::OnBeforeShow(const ShopConfirmData& data) {
    viewData = data;
    textTitle->SetText(data.title);
    textDesc->SetText(data.desc);
    rarityView->GetObject()->SetActive(!data.rarity.empty());
    rarityView->Setup(data.rarity);
    mainImage->GetObject()->SetActive(data.sprite != nullptr);
    mainImage->SetSprite(data.sprite);
    costView->Show(data.price);
    buttonPay->GetComponentInChildren<Label>()->SetText(data.verb.empty() ? LocText::Get("locid.buy")
                                                                          : data.verb);
    CheckBalance();
    if (GameServerAPI::Store()->GetCurrencies()->IsOutdated())
        GameServerAPI::Dispatch(StoreActions::GetCurrencies());
}

void ShopConfirmView::CheckBalance() {
    buttonPay->SetInteractable(costView->IsAffordable());
}

void ShopConfirmView::OnSubmit() {
    const auto agreed = std::exchange(viewData.callback, {});
    Hide();
    agreed(viewData.price);
}
