/*
 * Shows the booster's price in a shop, or a mark instead of it while the booster is active. A tap
 * then either opens the purchase question of BoosterView or only says that the booster is already
 * active.
 */
#include "economy/chests/BoosterItemView.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "localization/LocText.h"
#include "models/economy/ShopData.h"
#include "store/GameServerAPI.h"
#include "ui/framework/ToastHelper.h"
#include "ui/goods/CurrencyView.h"

REFLECT(BoosterItemView, BoosterView) {
    FIELDS(costView, activated);
}

void BoosterItemView::FillData() {
    costView->GetObject()->SetActive(!IsBoosting());
    activated->SetActive(IsBoosting());
    costView->Setup(GameServerAPI::Store()->GetChestBooster()->price);
}

void BoosterItemView::OnClick() {
    // Listeners hear of each tap, even if the booster is active and there is nothing to buy.
    onClick(this);
    static constexpr LocText::Text isActive{"locid.booster.active", "Activated"};
    if (IsBoosting()) {
        ToastHelper::Show(isActive());
    } else {
        AskToBuy();
    }
}
