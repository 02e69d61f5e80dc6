/*
 * Keeps the chest booster's data up to date and sells the booster, while derived classes decide
 * how it looks. A purchase takes several steps: AskToBuy shows the price, Buy reads the booster
 * again after the player agrees, and OnPriceRead sends the purchase only if the booster isn't
 * active and the price is unchanged. The agreed price is handed from step to step, since the one
 * in the store can change meanwhile.
 */
#include "economy/chests/BoosterView.h"

#include "config/ViewNames.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Reflect.h"
#include "localization/texts/WalletTexts.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/ShopData.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/ShopConfirmData.h"
#include "ui/widgets/texts/TimeLeft.h"

REFLECT(BoosterView, Component) {
    METHODS(OnClick);
}

void BoosterView::OnEnabled() {
    if (GameServerAPI::Store()->GetChestBooster()->IsOutdated()) OnRefresh();
}

void BoosterView::OnRefresh() {
    GameServerAPI::Dispatch(StoreActions::GetChestBooster());
}

void BoosterView::OnFirstFrame() {
    Follow<BoosterData, CurrencyData>(this, &BoosterView::FillData);
}

bool BoosterView::IsBoosting() {
    // Calculated from the end time on each call, so there is no flag to reset when the booster
    // runs out. At the exact end, 0 seconds are left and the result is already false.
    return TimeLeft::SecondsUntil(GameServerAPI::Store()->GetChestBooster()->validUntil) > 0;
}

void BoosterView::AskToBuy() {
    static constexpr LocText::Text title{"locid.booster", "Chest booster"};
    static constexpr LocText::Text desc{"locid.booster.desc",
                                        "Halves the time your chests need, for 24 hours."};
    const ShopConfirmData question{.title = title(),
                                   .desc = desc(),
                                   .sprite = UIHelper::Assets().shopIcons->Find("booster_1"),
                                   .price = GameServerAPI::Store()->GetChestBooster()->price,
                                   .callback = {this, &BoosterView::Buy}};
    UIManager::Instance()->Show(ViewNames::ShopConfirm, {.initData = question});
}

void BoosterView::Buy(const CurrencyAmount& agreed) {
    // The price is copied into the callback, because the response may replace the one in the
    // store.
    change.Send({StoreActions::GetChestBooster()}, {this, [this, agreed] { OnPriceRead(agreed); }});
}

void BoosterView::OnPriceRead(const CurrencyAmount& agreed) {
    if (IsBoosting()) return; // already bought on another device
    // For example, if the player agreed to 50 and the price is now 60, nothing is bought. The new
    // question shows 60, and a yes goes through Buy again, so that price is checked in the same
    // way.
    if (GameServerAPI::Store()->GetChestBooster()->price != agreed) {
        ToastHelper::Show(LocText::Wallet::PriceChanged());
        // Ask only while this page is visible. Otherwise, the question would appear on top of another one.
        if (GetObject()->IsActiveInTree()) AskToBuy();
        return;
    }
    // If the purchase is refused or its response is lost, the booster may still be active, for
    // example through another device. That affects the chests' times and the balance, so all three
    // are read again.
    const auto reread = [] {
        return StoreActions::ListActions(
            {StoreActions::GetChestBooster(), StoreActions::GetChests(), StoreActions::GetCurrencies()});
    };
    change.Send({StoreActions::BuyChestBooster()}, {this, &BoosterView::OnBought},
                {.reread = reread, .rereadsAfterRefusal = true});
}

void BoosterView::OnBought() {
    ToastHelper::Show(LocText::Success());
    // The price has just been paid, so the balance in the store is out of date.
    GameServerAPI::Dispatch(StoreActions::GetCurrencies());
}
