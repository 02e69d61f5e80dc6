#include "economy/wallet/WithdrawalClaims.h"

#include "app/Main.h"
#include "app/chain/ChainContracts.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/AppFlags.h"
#include "economy/wallet/ChainQuestion.h"
#include "economy/wallet/TransactionHelper.h"
#include "economy/wallet/WalletTurn.h"
#include "engine/core/Reflect.h"
#include "localization/texts/WalletTexts.h"
#include "models/LoginData.h"
#include "models/economy/WithdrawHistoryData.h"
#include "store/GameServerAPI.h"
#include "store/actions/GatewayConfig.h"
#include "store/config/RemoteConfigState.h"
#include "ui/framework/UIManager.h"

#include <stdexcept>

REFLECT(WithdrawalClaims, Component) {}

/// In which the chain counts the smallest amount of the game.
static WideInt GetChainUnits(const std::string& currency) {
    return CurrencyAmount::IsVkx(currency) ? 1'000'000'000'000'000 : 1;
}

static void Tell(const LocText::Text& message) {
    UIManager::Instance()->ShowMessagePopup("", message(), {}, {.confirmText = LocText::Ok()});
}

void WithdrawalClaims::OnCreated() {
    SignalHub::Bind<PlayerChangedSignal>(this, [this] {
        totals.clear();
        asked.clear();
    });
}

WithdrawalClaims::Account WithdrawalClaims::GetAccount(const WithdrawData& withdrawal) {
    return {withdrawal.recipientAddress, withdrawal.tokenAddress};
}

std::optional<CurrencyAmount> WithdrawalClaims::GetLeft(const WithdrawData& withdrawal) {
    const auto [total, isNew] = totals.try_emplace(GetAccount(withdrawal));
    if (isNew) FetchTotalClaimed(total->first);
    const std::optional<WideInt>& claimed = total->second.claimed;
    const std::optional<WideInt> due = WideInt::FromDecimal(withdrawal.signedTotal);
    if (!claimed || !due) return std::nullopt;
    // More was claimed when a newer signature, which the game hasn't shown yet, was used.
    const WideInt left = *due < *claimed ? 0 : (*due - *claimed) / GetChainUnits(withdrawal.itemId);
    return CurrencyAmount{withdrawal.itemId, left.ToDouble()};
}

bool WithdrawalClaims::IsBusy(const WithdrawData& withdrawal) const {
    const auto total = totals.find(GetAccount(withdrawal));
    const bool isRead = total != totals.end() && total->second.isRead;
    return isRead || (!asked.empty() && asked == withdrawal.signature) ||
           TransactionHelper::HasPendingTransaction(withdrawal.signature);
}

void WithdrawalClaims::ReadAnew() {
    for (const auto& [account, total] : totals) FetchTotalClaimed(account);
    onChanged();
}

Task<> WithdrawalClaims::FetchTotalClaimed(Account account) {
    const int question = ++totals[account].questions;
    totals[account].isRead = true;
    std::optional<WideInt> claimed;
    try {
        const Task<std::optional<WideInt>> asking = ChainQuestion::Ask(
            GatewayConfig::GetTotalClaimed(account.first, account.second, ChainContracts::VintrelReward()));
        claimed = co_await asking;
    } catch (const std::invalid_argument& error) {
        Log::Error("The chain can't be asked about a withdrawal: {}", error.what());
    }
    const auto total = totals.find(account);
    if (total == totals.end() || total->second.questions != question) co_return;
    total->second.isRead = false;
    if (claimed) total->second.claimed = claimed;
    onChanged();
}

static bool IsOver(const WithdrawData& withdrawal) {
    return withdrawal.status == WithdrawStatus::claimed || withdrawal.status == WithdrawStatus::rejected;
}
static bool IsSigned(const WithdrawData& withdrawal) {
    return !withdrawal.signature.empty() && withdrawal.nonce;
}
static bool IsValid(const WithdrawData& withdrawal) {
    return withdrawal.signatureValidFrom.Seconds() <= Main::ServerUnixTimeS();
}

bool WithdrawalClaims::CanClaim(const WithdrawData& withdrawal) {
    const bool isOff = GameServerAPI::Store()->GetRemoteConfigState()->DisableClaimToken();
    if (isOff || !AppFlags::IsZemboIdEnabled) return false;
    if (IsOver(withdrawal) || !IsSigned(withdrawal) || !IsValid(withdrawal)) return false;
    const std::optional<CurrencyAmount> left = GetLeft(withdrawal);
    return !IsBusy(withdrawal) && (!left || left->amount > 0);
}

void WithdrawalClaims::Claim(const WithdrawData& withdrawal) {
    const auto store = GameServerAPI::Store();
    if (store->GetRemoteConfigState()->DisableClaimToken() || IsOver(withdrawal)) return;
    if (!AppFlags::IsZemboIdEnabled) {
        if (!store->GetLoginData()->identityAddress.empty()) Tell(LocText::Wallet::LoginRequired);
    } else if (!IsValid(withdrawal)) {
        Tell(LocText::Wallet::WaitForDays);
    } else if (!IsSigned(withdrawal)) {
        Tell(LocText::Wallet::MissingSignature);
    } else if (CanClaim(withdrawal)) {
        ClaimReward(withdrawal);
    }
}

void WithdrawalClaims::ClaimReward(const WithdrawData& withdrawal) {
    const WalletTurn turn;
    if (!turn.IsMine()) return;
    const Json reward{{"recipient", withdrawal.recipientAddress},
                      {"token", withdrawal.tokenAddress},
                      {"totalAmount", withdrawal.signedTotal},
                      {"validFrom", withdrawal.signatureValidFrom.Seconds()},
                      {"nonce", *withdrawal.nonce}};
    try {
        TransactionHelper::WriteContract(
            ChainContracts::VintrelReward(),
            "function claimReward((address recipient, address token, uint256 totalAmount, uint256 validFrom, "
            "uint256 nonce) reward, bytes signature)",
            {{"reward", reward}, {"signature", withdrawal.signature}}, "0x0", turn.GetWallet(),
            withdrawal.signature);
    } catch (const std::invalid_argument& error) {
        Log::Error("A withdrawal can't be claimed: {}", error.what());
        return Tell(LocText::Wallet::MissingSignature);
    }
    asked = withdrawal.signature;
    SetEnabled(true);
    onChanged();
}

/// Looks whether the wallet is still asked, for as long as it is.
void WithdrawalClaims::OnFrame() {
    if (!asked.empty() && TransactionHelper::IsAsking()) return;
    asked.clear();
    SetEnabled(false);
    onChanged();
}
