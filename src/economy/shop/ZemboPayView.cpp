#include "economy/shop/ZemboPayView.h"

#include "app/chain/ChainContracts.h"
#include "engine/core/Reflect.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "store/actions/GatewayConfig.h"
#include "ui/goods/PriceView.h"

REFLECT(ZemboPayView, Component) {
    FIELDS(costView);
}

void ZemboPayView::Setup(double price) {
    cost = {CurrencyId::usdc, price};
    costView->Show(cost, std::nullopt);
    FetchBalanceAsync(++latest);
}

Task<> ZemboPayView::FetchBalanceAsync(int number) {
    const std::string wallet = GameServerAPI::Store()->GetLoginData()->identityAddress;
    const Task<ActionPtr> reading = GameServerAPI::DispatchAsync(GatewayConfig::GetAccountContracts(wallet));
    const ActionPtr read = co_await reading;
    // By now the price may be that of something else, which isn't paid from the wallet.
    const bool isShown = number == latest && costView->GetPrice().id == cost.id;
    if (!isShown || read->isOfEarlierPlayer) co_return;
    if (read->error || !read->answer["result"]["items"].IsList())
        co_return Log::Error("The wallet's balance couldn't be read: {}",
                             read->error ? read->error->errorMessage : read->answer.ToText());
    costView->Show(cost, RpcItemsResult::Parse(read->answer).GetBalance(CurrencyId::usdc, ""));
    onBalanceRead();
}
