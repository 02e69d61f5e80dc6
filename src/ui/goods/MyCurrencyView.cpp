/*
 * Shows the stored amount of one currency and opens a matching screen on a click. OnFirstFrame
 * ties Refresh to the currency and player data through Follow. Refresh keeps no balance of its own
 * but reads the store afresh on each call, so it can be called at any time.
 */
#include "ui/goods/MyCurrencyView.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "models/PlayerStatData.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "store/config/AccountMode.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/InventoryViewData.h"

REFLECT(MyCurrencyView, CurrencyView) {
    FIELDS(currency, clickable);
}

void MyCurrencyView::OnFirstFrame() {
    Follow<CurrencyData, PlayerStatData>(this, &MyCurrencyView::Refresh);
}

void MyCurrencyView::Refresh() {
    const auto balances = GameServerAPI::Store()->GetCurrencies();
    // The balance is looked up by the lower-case id, while Setup gets the id as it is written in
    // `currency`.
    Setup(currency, balances->GetAmountInt(Letters::Lower(currency)));
    // Has to come after Setup, so that the dots replace the number and not the other way round.
    if (!balances->updatedAt.IsSet()) CommonExtensions::SetText(amount, "…"); // not loaded yet
    // Only Web3 accounts have tokens.
    if (!AccountMode::IsWeb3Mode() && CurrencyAmount::IsWeb3(currency)) GetObject()->SetActive(false);
}

void MyCurrencyView::OnPointerClick(const PointerEvent&) {
    if (!clickable) return;
    const auto open = [](const std::string& event, const char* view, Any data = {}) {
        // The screen event is named after what is opened: "shop" is logged as "pop:home-shop".
        AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-" + event));
        UIManager::Instance()->Show(view, {.initData = std::move(data)});
    };
    // A currency without a branch here, such as the default gold, ignores the click even if
    // `clickable` is set.
    if (currency == CurrencyId::zlt || currency == CurrencyId::mvkx) {
        open("currency-" + currency, ViewNames::CurrencyDetailView, currency);
    } else if (currency == CurrencyId::gem) {
        open("shop", ViewNames::Shop);
    } else if (currency == CurrencyId::dust) {
        open("inventory", ViewNames::Inventory, InventoryViewData{.tab = "Gear"});
    }
}
