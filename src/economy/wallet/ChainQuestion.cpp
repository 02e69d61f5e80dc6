/*
 * Sends blockchain requests through the game's store and turns the answers into numbers or
 * balances. Ask does this for a single number; AskOrShowError adds a toast to it, and MayReceive
 * draws a yes or no from that. A failed request comes back as an empty optional, or as false from
 * MayReceive.
 */
#include "economy/wallet/ChainQuestion.h"

#include "localization/texts/WalletTexts.h"
#include "store/GameServerAPI.h"
#include "store/actions/GatewayConfig.h"
#include "ui/framework/ToastHelper.h"

namespace ChainQuestion {

Task<std::optional<WideInt>> Ask(ActionPtr question) {
    const Task<ActionPtr> asking = GameServerAPI::DispatchAsync(question);
    const ActionPtr answered = co_await asking;
    std::optional<WideInt> number;
    if (answered->error) {
        Log::Warning("Blockchain request failed: {}", answered->error->ToString());
    } else {
        // A refused request can arrive without `error` on the action, but then its answer has no
        // hex number as "result". The reason is in the answer itself.
        number = WideInt::FromHex(answered->answer["result"].Text());
        if (!number) Log::Warning("Blockchain request refused: {}", answered->answer["error"].ToText());
    }
    co_return number;
}

Task<std::optional<WideInt>> AskOrShowError(ActionPtr question) {
    const Task<std::optional<WideInt>> asking = Ask(std::move(question));
    std::optional<WideInt> number = co_await asking;
    if (!number) ToastHelper::Show(LocText::Wallet::NoAnswer());
    co_return number;
}

Task<std::optional<RpcItemsResult>> ReadBalances(std::string wallet) {
    const Task<ActionPtr> reading = GameServerAPI::DispatchAsync(GatewayConfig::GetAccountContracts(wallet));
    const ActionPtr read = co_await reading;
    // An empty list is a valid answer and gives an empty result. Only an error or a missing list
    // counts as a failure.
    if (!read->error && read->answer["result"]["items"].IsList()) {
        RpcItemsResult balances = RpcItemsResult::Parse(read->answer);
        // ParseAmount rounds up to a millionth, which would turn an empty balance into a small one.
        std::erase_if(balances.items, [](const auto& item) { return item.balance == "0"; });
        co_return balances;
    }
    Log::Error("Can't load the wallet's balances: {}",
               read->error ? read->error->ToString() : read->answer.ToText());
    co_return std::nullopt;
}

Task<bool> MayReceive(std::string wallet) {
    const Task<std::optional<WideInt>> asking = AskOrShowError(GatewayConfig::GetTransactionCount(wallet));
    const std::optional<WideInt> transactionCount = co_await asking;
    // Without an answer the wallet counts as unfit. AskOrShowError has already shown a toast, so
    // none is added.
    if (!transactionCount) co_return false;
    const bool isUsed = !transactionCount->IsZero();
    if (!isUsed) ToastHelper::Show(LocText::Wallet::UnusedWallet());
    co_return isUsed;
}

} // namespace ChainQuestion
