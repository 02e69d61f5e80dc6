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
        Log::Warning("The chain doesn't answer: {}", answered->error->ToString());
    } else {
        number = WideInt::FromHex(answered->answer["result"].Text());
        if (!number) Log::Warning("The chain refuses to answer: {}", answered->answer["error"].ToText());
    }
    co_return number;
}

Task<std::optional<WideInt>> AskForPlayer(ActionPtr question) {
    const Task<std::optional<WideInt>> asking = Ask(std::move(question));
    std::optional<WideInt> number = co_await asking;
    if (!number) ToastHelper::Show(LocText::Wallet::NoAnswer());
    co_return number;
}

Task<bool> MayReceive(std::string wallet) {
    const Task<std::optional<WideInt>> asking = AskForPlayer(GatewayConfig::GetTransactionCount(wallet));
    const std::optional<WideInt> count = co_await asking;
    if (count && count->IsZero()) ToastHelper::Show(LocText::Wallet::FreshWallet());
    co_return count && !count->IsZero();
}

} // namespace ChainQuestion
