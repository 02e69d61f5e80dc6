/*
 * Shows a price in USDC at once, then adds the wallet's balance when the blockchain has answered.
 * Setup numbers its requests, so that a late answer to an earlier one is dropped.
 */
#include "economy/shop/ZemboPayView.h"

#include "economy/wallet/ChainQuestion.h"
#include "engine/core/Reflect.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "ui/goods/PriceView.h"

REFLECT(ZemboPayView, Component) {
    FIELDS(costView);
}

void ZemboPayView::Setup(double price) {
    cost = {CurrencyId::usdc, price};
    costView->Show(cost, std::nullopt);
    ++latestRequest;
    FetchBalanceAsync(latestRequest);
}

Task<> ZemboPayView::FetchBalanceAsync(int requestNumber) {
    const std::string wallet = GameServerAPI::Store()->GetLoginData()->identityAddress;
    const Task<std::optional<RpcItemsResult>> reading = ChainQuestion::ReadBalances(wallet);
    const std::optional<RpcItemsResult> balances = co_await reading;
    // Meanwhile, `costView` may show another price, even one that isn't paid from the wallet.
    const bool isShown = requestNumber == latestRequest && costView->GetPrice().id == cost.id;
    // After a failed read, the price stays without a balance and `onBalanceRead` isn't raised, so
    // listeners can't rely on getting it.
    if (!isShown || !balances) co_return;
    constexpr const char* anyContract = "";
    costView->Show(cost, balances->GetBalance(CurrencyId::usdc, anyContract));
    onBalanceRead();
}
