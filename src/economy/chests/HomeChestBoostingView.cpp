/*
 * Switches one label between two uses: a countdown while a booster is active, and otherwise the
 * price for buying one. FillData picks the use from IsBoosting and runs again when the countdown
 * ends, so the offer returns without new data from the server. A tap leads to AskToBuy only in the
 * price state.
 */
#include "economy/chests/HomeChestBoostingView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "localization/texts/WalletTexts.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/ShopData.h"
#include "store/GameServerAPI.h"
#include "ui/goods/CurrencyView.h"
#include "ui/goods/RewardItemView.h"
#include "ui/widgets/texts/TimeLeft.h"

REFLECT(HomeChestBoostingView, BoosterView) {
    FIELDS(activatingText, offer, balance);
}

void HomeChestBoostingView::OnFirstFrame() {
    activatingText->onEnded.Set(this, &HomeChestBoostingView::FillData);
    BoosterView::OnFirstFrame();
}

void HomeChestBoostingView::FillData() {
    const auto booster = GameServerAPI::Store()->GetChestBooster();
    offer->SetActive(!IsBoosting());
    balance->GetObject()->SetActive(!IsBoosting());
    if (IsBoosting()) {
        // This text has {n} where the timer expects {d}.
        const std::string endsIn = Letters::Replace(LocText::Wallet::BoostEndsIn(), "{n}", "{d}");
        return activatingText->Show(booster->validUntil, endsIn);
    }
    const CurrencyAmount& price = booster->price;
    balance->Setup(price.id, GameServerAPI::Store()->GetCurrencies()->GetAmount(price.id));
    const std::string amount = CommonExtensions::FormatShortNumber(price.ToDisplay().amount);
    const std::string currency = RewardItemView::GetName({RewardItemType::currency, {price.id, 0}});
    // Both placeholders are filled here, unlike above, where {d} is left for the timer. With 50
    // and Gold, a text such as "Buy for {d} {n}" becomes "Buy for 50 Gold".
    const std::string buyFor = Letters::Replace(LocText::Wallet::QuickBuy(), "{d}", amount);
    activatingText->Stop(Letters::Replace(buyFor, "{n}", currency));
}

void HomeChestBoostingView::OnClick() {
    if (!IsBoosting()) AskToBuy();
}
