/*
 * Ties the shop's sections together and handles the battle pass itself. Opening the page resets
 * the strip, opens the embedded store and loads the passes if they're outdated. Later changes
 * arrive through the followed data and through completed transactions. A click on the pass uses
 * the known data if there is any, and otherwise loads it first.
 */
#include "economy/shop/ShopView.h"

#include "config/ViewNames.h"
#include "economy/chests/BoosterView.h"
#include "economy/pass/BattlePass.h"
#include "economy/shop/StickerShopView.h"
#include "economy/shop/StoreView.h"
#include "economy/shop/StripTabs.h"
#include "economy/wallet/TransactionHelper.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "models/PlayerStatData.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/UserBattlePassesData.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/CurrencyView.h"

REFLECT(ShopView, BaseUIView) {
    FIELDS(strip, priceViewBattlePass, battlePassActivated);
    METHODS(OnClickBattlePass);
}

// Returns null if the passes aren't loaded or contain no premium pass, so callers have to check.
static const UserBattlePass* FindPremiumPass() {
    return GameServerAPI::Store()->GetBattlePass()->GetPass(BattlePassType::premium);
}

void ShopView::OnFirstFrame() {
    Follow<UserBattlePassesData>(this, &ShopView::RefreshBattlePass);
    Follow<PlayerStatData>(this, &ShopView::UpdateOffersTab);
    // A purchase in the store may include the battle pass.
    TransactionHelper::onTransacted.Add(this, [this] {
        if (IsOpen()) GameServerAPI::Dispatch(StoreActions::BattlePass_Get());
        // The page's store refreshes itself only while it's visible. If another view has frozen and hidden
        // this page, refresh the store here, so that players don't find old offers when they come back.
        if (IsFreezing()) Inside<StoreView>(*this).OnRefresh();
    });
}

void ShopView::UpdateOffersTab() {
    strip->SetPartVisible("Offers", BattlePass::IsEnabled() && BattlePass::IsPremiumEnabled());
}

void ShopView::OnBeforeShow(const Any&) {
    // Comes before Reset, which selects the first active tab and so must already know whether the
    // offers are hidden.
    UpdateOffersTab();
    strip->Reset();
    // Empty data makes the store choose the logged-in player as the recipient.
    Inside<StoreView>(*this).Open({});
    if (GameServerAPI::Store()->GetBattlePass()->IsOutdated())
        GameServerAPI::Dispatch(StoreActions::BattlePass_Get());
}

void ShopView::OnHided() {
    if (GameServerAPI::Store()->GetCurrencies()->IsOutdated())
        GameServerAPI::Dispatch(StoreActions::GetCurrencies());
}

void ShopView::OnRefresh() {
    // Unlike OnBeforeShow, this loads the data even if it isn't outdated.
    GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    GameServerAPI::Dispatch(StoreActions::BattlePass_Get());
    for (auto* booster : GetComponentsInChildren<BoosterView>()) booster->OnRefresh();
    Inside<StickerShopView>(*this).OnRefresh();
    Inside<StoreView>(*this).OnRefresh();
}

void ShopView::RefreshBattlePass() {
    const UserBattlePass* pass = FindPremiumPass();
    // There are three states: an owned pass shows the activated sign, one that isn't owned shows
    // its price, and without a pass both are hidden.
    battlePassActivated->SetActive(pass && pass->owned);
    priceViewBattlePass->GetObject()->SetActive(pass && !pass->owned);
    if (pass) priceViewBattlePass->Setup(pass->cost);
}

void ShopView::OnClickBattlePass() {
    if (FindPremiumPass()) return OpenBattlePass();
    // The passes may not have been loaded yet, or loading them may have failed.
    const auto onRead = [this] {
        // The player may have left the shop while the passes were loading. Then nothing should pop
        // up.
        if (IsActive()) OpenBattlePass();
    };
    reading.Send({StoreActions::BattlePass_Get()}, {this, onRead});
}

void ShopView::OpenBattlePass() {
    static constexpr LocText::Text activated{"locid.booster.active", "Activated"};
    static constexpr LocText::Text noPass{"locid.shop.pass.none", "There's no premium pass this season."};
    // Looked up again instead of being passed in, because the passes may have just been loaded.
    // Null now means that the loaded data has no premium pass, or that there is no data.
    const UserBattlePass* pass = FindPremiumPass();
    if (pass && !pass->owned) {
        UIManager::Instance()->Show(ViewNames::BuyBattlePass);
    } else {
        ToastHelper::Show(pass ? activated() : noPass());
    }
}
