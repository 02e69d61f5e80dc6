#include "home/pocket/PocketWallet.h"

#include "app/chain/ChainContracts.h"
#include "app/util/FormatUtil.h"
#include "config/AppFlags.h"
#include "economy/wallet/ChainQuestion.h"
#include "economy/wallet/TransactionHelper.h"
#include "economy/wallet/WalletTurn.h"
#include "engine/data/Letters.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

struct Token {
    std::string_view name;
    std::optional<ChainToken> contract; ///< empty for the chain's own coin
    int decimals;
};
constexpr Token tokens[] = {{"vkx", ChainToken::VKX, 18},
                            {"weth", ChainToken::WETH, 18},
                            {"zlt", ChainToken::ZLT, 0},
                            {"usdc", ChainToken::USDC, 6},
                            {"vnt", std::nullopt, 18}};

const Token* FindToken(std::string_view name) {
    const auto found = std::ranges::find(tokens, name, &Token::name);
    return found == std::end(tokens) ? nullptr : &*found;
}

constexpr std::string_view digits = "0123456789";

std::string Send(const Token& token, const WideInt& units, const std::string& receiver,
                 const std::string& from) {
    // Amounts have 128 hexadecimal digits here, which is twice the length of a word on the chain.
    const std::string value = "0x" + Letters::Upper(units.ToHex(128));
    if (!token.contract) return TransactionHelper::SendTransaction(receiver, value, from);
    return TransactionHelper::WriteContract(ChainContracts::GetTokenAddress(*token.contract),
                                            "function transfer(address _to, uint256 _value) returns (bool)",
                                            {{"_to", receiver}, {"_value", value}}, "0x0", from);
}

/// Formats an amount for the player, such as "1.5" for 1500000 units of USDC.
std::string FormatUnits(const WideInt& units, int decimals) {
    std::string text = units.ToDecimal();
    if (decimals == 0) return text;
    const auto places = static_cast<std::size_t>(decimals);
    // There has to be at least one digit before the point.
    if (text.size() <= places) text.insert(0, places + 1 - text.size(), '0');
    text.insert(text.size() - places, ".");
    text.resize(text.find_last_not_of('0') + 1); // "1.50" is shown as "1.5", and "2.00" as "2"
    if (text.back() == '.') text.pop_back();
    return text;
}

Task<> AskAndSend(Token token, WideInt units, std::string receiver, Callback<const std::string&> onSent) {
    const WalletTurn turn; // reserves the wallet until the question below is shown
    if (!turn.IsMine()) co_return;
    const std::string wallet = turn.GetWallet();
    const Task<bool> checking = ChainQuestion::MayReceive(receiver);
    const bool mayReceive = co_await checking;
    if (!mayReceive || !turn.IsMine()) co_return;
    static constexpr LocText::Text question{"locid.pocket.send", "Send {N} to this wallet?"};
    static constexpr LocText::Text verb{"locid.pocket.send.verb", "Send {N}"};
    const std::string sum = FormatUnits(units, token.decimals) + " " + Letters::Upper(token.name);
    const auto send = [=](bool isSure) {
        // Another player may have signed in before the question was answered.
        if (isSure && WalletTurn::IsPlayersWallet(wallet)) onSent(Send(token, units, receiver, wallet));
    };
    UIManager::Instance()->ShowConfirmPopup("", question({sum}) + "\n" + receiver, send,
                                            {.confirmText = verb({sum}), .cancelText = LocText::Cancel()});
}

} // namespace

std::string PocketWallet::GetIdentity() {
    return AppFlags::IsZemboIdEnabled ? GameServerAPI::Store()->GetLoginData()->identityAddress : "";
}

Task<AnalyticsEvents::WalletBalances> PocketWallet::ReadBalances() {
    // Negative balances are unknown.
    AnalyticsEvents::WalletBalances balances{.vnt = -1, .zlt = -1, .vkx = -1, .weth = -1, .usdc = -1};
    const std::string wallet = GetIdentity();
    if (wallet.empty()) co_return balances;
    const Task<std::optional<RpcItemsResult>> reading = ChainQuestion::ReadBalances(wallet);
    const std::optional<RpcItemsResult> held = co_await reading;
    if (!held) co_return balances;
    const auto find = [&](const char* symbol) { return static_cast<float>(held->GetBalance(symbol, "")); };
    balances.vnt = find("vnt");
    balances.zlt = find("zlt");
    balances.vkx = find("vkx");
    balances.weth = find("weth");
    balances.usdc = find("usdc");
    co_return balances;
}

std::optional<WideInt> PocketWallet::ToUnits(std::string_view typed, int decimals) {
    typed = Letters::Trim(typed);
    const std::size_t point = std::min(typed.find('.'), typed.size());
    const std::string whole = "0" + std::string(typed.substr(0, point)); // accepts ".5", too
    std::string fraction(typed.substr(std::min(point + 1, typed.size())));
    constexpr std::size_t longest = 30; // more digits than any balance has
    const bool hasOnlyDigits = (whole + fraction).find_first_not_of(digits) == std::string::npos;
    if (whole.size() > longest || !hasOnlyDigits) return std::nullopt;
    // A token without decimals can't be split, so the fraction is dropped. The player then confirms the sum.
    if (decimals == 0) fraction.clear();
    if (std::ssize(fraction) > decimals) return std::nullopt;
    fraction.resize(static_cast<std::size_t>(decimals), '0');
    const auto units = WideInt::FromDecimal(whole + fraction);
    return units && !units->IsZero() ? units : std::nullopt;
}

bool PocketWallet::IsSupported(std::string_view token) {
    return FindToken(token);
}

void PocketWallet::Withdraw(const std::string& token, const std::string& amount, const std::string& receiver,
                            Callback<const std::string&> onSent) {
    static constexpr LocText::Text badAmount{"locid.pocket.badamount", "This amount can't be sent."};
    static constexpr LocText::Text badWallet{"locid.pocket.badwallet", "That isn't the address of a wallet."};
    const Token* known = FindToken(token);
    if (!known) return Log::Error("Not support withdraw {} yet", token);
    const auto units = ToUnits(amount, known->decimals);
    if (!units) return ToastHelper::Show(badAmount());
    const std::string to(Letters::Trim(receiver));
    if (!FormatUtil::IsAddress(to)) return ToastHelper::Show(badWallet());
    AskAndSend(*known, *units, to, std::move(onSent));
}
