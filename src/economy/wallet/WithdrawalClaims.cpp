/*
 * Works out how much of a signed withdrawal is still unclaimed, and claims it through the player's
 * wallet. The blockchain's claimed totals are cached per recipient and token, and onChanged tells
 * the rows when a total or the state of a claim changes. Claim explains what stands in the way or
 * passes on to ClaimReward, which remembers the signature in askedSignature. OnFrame then watches
 * until the wallet no longer waits for an answer.
 */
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

/// How many of the blockchain's units make up the smallest amount in the game.
static WideInt GetChainUnits(const std::string& currency) {
    // For VKX, 2,000,000,000,000,000 units on the blockchain are 2 in the game. Other currencies
    // are counted alike in both.
    return CurrencyAmount::IsVkx(currency) ? 1'000'000'000'000'000 : 1;
}

static void ShowMessage(const LocText::Text& message) {
    UIManager::Instance()->ShowMessagePopup("", message(), {}, {.confirmText = LocText::Ok()});
}

void WithdrawalClaims::OnCreated() {
    SignalHub::Bind<PlayerChangedSignal>(this, [this] {
        totals.clear();
        askedSignature.clear();
    });
}

WithdrawalClaims::Account WithdrawalClaims::GetAccount(const WithdrawData& withdrawal) {
    // Withdrawals of the same token to the same recipient share one claimed total, and so one
    // request.
    return {withdrawal.recipientAddress, withdrawal.tokenAddress};
}

std::optional<CurrencyAmount> WithdrawalClaims::GetOrFetchUnclaimed(const WithdrawData& withdrawal) {
    const auto [total, isNew] = totals.try_emplace(GetAccount(withdrawal));
    // Only the first call for an account loads its total. If a failed request were repeated here,
    // its own onChanged would make the rows ask again without end.
    if (isNew) FetchTotalClaimed(total->first);
    const std::optional<WideInt>& claimedTotal = total->second.claimed;
    const std::optional<WideInt> signedTotal = WideInt::FromDecimal(withdrawal.signedTotal);
    if (!claimedTotal || !signedTotal) return std::nullopt;
    // The claimed total is higher if a newer signature, which the game hasn't shown yet, was used.
    WideInt unclaimed = 0;
    // Both totals add up over time, so their difference is what's left. With VKX, 5e18 signed and
    // 3e18 claimed leave 2e18 units, or 2000 in the game. The division drops remainders below one
    // game unit.
    if (*signedTotal > *claimedTotal)
        unclaimed = (*signedTotal - *claimedTotal) / GetChainUnits(withdrawal.itemId);
    return CurrencyAmount{withdrawal.itemId, unclaimed.ToDouble()};
}

bool WithdrawalClaims::IsBusy(const WithdrawData& withdrawal) const {
    const auto total = totals.find(GetAccount(withdrawal));
    const bool isLoading = total != totals.end() && total->second.isLoading;
    // Without the first check, a withdrawal that has no signature yet would match the empty
    // askedSignature and look busy.
    const bool isWalletAsked = !askedSignature.empty() && askedSignature == withdrawal.signature;
    return isLoading || isWalletAsked || TransactionHelper::HasPendingTransaction(withdrawal.signature);
}

void WithdrawalClaims::RefetchTotals() {
    // The known totals stay in place while they are loaded again, so the rows keep showing an
    // amount.
    for (const auto& [account, total] : totals) FetchTotalClaimed(account);
    onChanged();
}

// Takes a copy of the account, because a change of player clears `totals` during the wait, and a
// reference to its key would dangle.
Task<> WithdrawalClaims::FetchTotalClaimed(Account account) {
    ++totals[account].latestRequest;
    const int request = totals[account].latestRequest;
    totals[account].isLoading = true;
    const std::string& recipient = account.first;
    const std::string& token = account.second;
    std::optional<WideInt> claimed;
    try {
        const Task<std::optional<WideInt>> asking = ChainQuestion::Ask(
            GatewayConfig::GetTotalClaimed(recipient, token, ChainContracts::VintrelReward()));
        claimed = co_await asking;
    } catch (const std::invalid_argument& error) {
        Log::Error("Can't request the claimed total of a withdrawal: {}", error.what());
    }
    const auto total = totals.find(account);
    // The entry may be gone, or a newer request may have started: if request 2 is under way, the
    // answer to request 1 is dropped, and isLoading stays set for request 2.
    if (total == totals.end() || total->second.latestRequest != request) co_return;
    total->second.isLoading = false;
    // A failed request keeps the earlier total, if there is one.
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
    // Compares with the server's time, so a wrong clock on the device doesn't matter.
    return withdrawal.signatureValidFrom.Seconds() <= Main::ServerUnixTimeS();
}

bool WithdrawalClaims::CanClaim(const WithdrawData& withdrawal) {
    const bool isOff = GameServerAPI::Store()->GetRemoteConfigState()->DisableClaimToken();
    if (isOff || !AppFlags::IsZemboIdEnabled) return false;
    if (IsOver(withdrawal) || !IsSigned(withdrawal) || !IsValid(withdrawal)) return false;
    // Comes before IsBusy, so that a request started here already counts as loading.
    const std::optional<CurrencyAmount> unclaimed = GetOrFetchUnclaimed(withdrawal);
    // If the total couldn't be loaded, the claim is still allowed. A known remainder of 0 rules it
    // out.
    return !IsBusy(withdrawal) && (!unclaimed || unclaimed->amount > 0);
}

// Tests the conditions of CanClaim one by one to tell the player which one fails. If the
// withdrawal is busy or nothing is left, a tap has no effect.
void WithdrawalClaims::Claim(const WithdrawData& withdrawal) {
    const auto store = GameServerAPI::Store();
    if (store->GetRemoteConfigState()->DisableClaimToken() || IsOver(withdrawal)) return;
    if (!AppFlags::IsZemboIdEnabled) {
        const bool hasHubWallet = !store->GetLoginData()->identityAddress.empty();
        if (hasHubWallet) ShowMessage(LocText::Wallet::LoginRequired); // others have no wallet to log in to
    } else if (!IsValid(withdrawal)) {
        ShowMessage(LocText::Wallet::WaitForDays);
    } else if (!IsSigned(withdrawal)) {
        ShowMessage(LocText::Wallet::MissingSignature);
    } else if (CanClaim(withdrawal)) {
        ClaimReward(withdrawal);
    }
}

void WithdrawalClaims::ClaimReward(const WithdrawData& withdrawal) {
    const WalletTurn turn;
    if (!turn.IsMine()) return;
    // Passes on the signed total as it came with the signature, not the unclaimed difference. The
    // nonce is certain to exist, because CanClaim has required it.
    const Json reward{{"recipient", withdrawal.recipientAddress},
                      {"token", withdrawal.tokenAddress},
                      {"totalAmount", withdrawal.signedTotal},
                      {"validFrom", withdrawal.signatureValidFrom.Seconds()},
                      {"nonce", *withdrawal.nonce}};
    constexpr const char* noPayment = "0x0";
    const std::string& subjectId = withdrawal.signature;
    try {
        TransactionHelper::WriteContract(
            ChainContracts::VintrelReward(),
            "function claimReward((address recipient, address token, uint256 totalAmount, uint256 validFrom, "
            "uint256 nonce) reward, bytes signature)",
            {{"reward", reward}, {"signature", withdrawal.signature}}, noPayment, turn.GetWallet(),
            subjectId);
    } catch (const std::invalid_argument& error) {
        Log::Error("Can't claim a withdrawal: {}", error.what());
        return ShowMessage(LocText::Wallet::MissingSignature);
    }
    // If nothing was sent after all, no answer is awaited, and the next OnFrame clears this again.
    askedSignature = withdrawal.signature;
    SetEnabled(true); // so that OnFrame notices when the player has answered the wallet's question
    onChanged();
}

/// Notices when the player has answered the wallet's question about a claim. The component is only enabled
/// while there is such a question.
void WithdrawalClaims::OnFrame() {
    // A timeout also ends the waiting. If the player has confirmed, HasPendingTransaction keeps
    // the withdrawal busy from here on.
    if (!askedSignature.empty() && TransactionHelper::IsAwaitingAnswer()) return;
    askedSignature.clear();
    SetEnabled(false);
    onChanged();
}
