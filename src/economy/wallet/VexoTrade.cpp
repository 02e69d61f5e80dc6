/*
 * Runs the sale, cancellation and transfer of Vexos as chains of coroutines and popups. Sell goes
 * through PrepareSale, which checks the market's permission and asks about the price; once the
 * player agrees, CreateOrder fetches a nonce, gets the order signed and posts it. Move asks first,
 * then SendVexo checks the receiver and writes to the contract. A WalletTurn covers the loading
 * and is given up once a popup is shown, so the step after the popup has to take a new one.
 */
#include "economy/wallet/VexoTrade.h"

#include "app/chain/ChainContracts.h"
#include "economy/wallet/ChainQuestion.h"
#include "economy/wallet/OrderExchange.h"
#include "economy/wallet/TransactionHelper.h"
#include "economy/wallet/WalletTurn.h"
#include "engine/data/NumberText.h"
#include "localization/texts/MarketTexts.h"
#include "localization/texts/WalletTexts.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "store/actions/CreatureActions.h"
#include "store/actions/GatewayConfig.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <stdexcept>

namespace {

/// Digits after the decimal point in a WETH amount.
constexpr int wethDecimals = 18;

// The callback may run long after the caller has ended, so it must own copies of what it needs.
void Confirm(const std::string& question, const std::string& verb, std::function<void()> onConfirmed) {
    const auto onAnswer = [onConfirmed = std::move(onConfirmed)](bool isAgreed) {
        if (isAgreed) onConfirmed();
    };
    UIManager::Instance()->ShowOptionConfirmPopup("", question, verb, LocText::Cancel(), onAnswer);
}

/// Contracts expect the last byte of a signature to be 27 or 28, but some wallets return 0 or 1.
std::string NormalizeSignature(std::string signature) {
    // The endings are hex digits: "00" becomes "1b", which is 27, and "01" becomes "1c", which is
    // 28. A signature that already ends in "1b" passes unchanged.
    const bool isZero = signature.ends_with("00");
    if (!isZero && !signature.ends_with("01")) return signature;
    signature.resize(signature.size() - 2);
    return signature + (isZero ? "1b" : "1c");
}

/// Creates an order with the seller's next nonce. Returns an absent value if that can't be loaded.
Task<Json> MakeNextOrder(std::string vexoId, WideInt price) {
    // This turn ends with the coroutine, so its loading indicator is gone before the player is
    // asked to sign.
    const WalletTurn turn;
    if (!turn.IsMine()) co_return Json();
    const Task<std::optional<WideInt>> asking =
        ChainQuestion::AskOrShowError(GatewayConfig::GetMakerNonce(turn.GetWallet()));
    const std::optional<WideInt> nonce = co_await asking;
    if (!nonce || !turn.IsMine()) co_return Json();
    co_return OrderExchange::MakeOrder(vexoId, price.ToDecimal(), static_cast<std::int64_t>(nonce->Low()),
                                       turn.GetWallet());
}

enum class PostResult { Offered, Refused, Unknown };

/// Sends the order to the market, and returns the outcome. If the response is lost, checks whether the market
/// has the order; Unknown means that this failed as well.
Task<PostResult> PostOrder(std::string vexoId, std::string signature, Json order) {
    const Task<ActionPtr> posting =
        GameServerAPI::DispatchAsync(GatewayConfig::CreateOrder(signature, order));
    const ActionPtr posted = co_await posting;
    if (!posted->error && posted->answer["data"]["createOrder"].IsObject()) co_return PostResult::Offered;
    Log::Error("The market didn't accept the order: {}", posted->response.value_or(""));
    // The order is certainly refused if the market answered without creating one, or if the error
    // itself is a refusal. Other errors leave the outcome open.
    if (!posted->error || posted->error->IsRefusal()) co_return PostResult::Refused;

    // The market may have accepted the order although its response was lost.
    const Task<std::optional<VexoBrief>> looking = VexoTrade::FetchVexo(vexoId);
    const std::optional<VexoBrief> vexo = co_await looking;
    if (!vexo) co_return PostResult::Unknown;
    // Comparing signatures tells this order from an earlier one for the same Vexo, which would
    // otherwise pass for a success.
    const bool isOffered = vexo->order && vexo->order->signature == signature;
    co_return isOffered ? PostResult::Offered : PostResult::Refused;
}

std::string DescribeResult(PostResult result, const std::string& vexoId) {
    switch (result) {
    case PostResult::Offered:
        return LocText::Wallet::Offered({vexoId});
    case PostResult::Refused:
        return LocText::Wallet::OfferFailed();
    default:
        return LocText::Market::MaybeOffered({vexoId});
    }
}

Task<> CreateOrder(std::string vexoId, WideInt price) {
    const Task<Json> writing = MakeNextOrder(vexoId, price);
    const Json order = co_await writing;
    if (order.IsAbsent()) co_return;
    // Taken from the order instead of the current login, so that the wallet asked to sign is the
    // one that the order names as its maker.
    const std::string wallet = order["maker"].Text();
    const Task<std::string> signing =
        TransactionHelper::OnSignTypeData(OrderExchange::MakeTypedData(order).ToText(), wallet, vexoId);
    const Json answer = Json::Parse(co_await signing);
    if (answer["type"].Text() != "success") co_return;

    const Task<PostResult> posting = PostOrder(vexoId, NormalizeSignature(answer["data"].Text()), order);
    const PostResult result = co_await posting;
    if (!WalletTurn::IsPlayersWallet(wallet)) co_return;
    ToastHelper::Show(DescribeResult(result, vexoId));
    // Follows each of the three results, since the signature has served its purpose once it was
    // posted. Until then, the Vexo counts as pending.
    TransactionHelper::FinishPending(vexoId);
}

// One approval covers all Vexos of the wallet, so it has no subject ID, and later sales skip this
// step while it stands.
void AllowSales(const std::string& wallet) {
    TransactionHelper::WriteContract(
        ChainContracts::GetVexoAddress(),
        "function setApprovalForAll(address _spender, bool _value) returns (bool)",
        {{"_spender", ChainContracts::Market()}, {"_value", true}}, "0x0", wallet);
}

Task<> PrepareSale(std::string vexoId, double priceInWeth) {
    const WalletTurn turn;
    if (!turn.IsMine()) co_return;
    const std::string wallet = turn.GetWallet();
    const Task<std::optional<WideInt>> asking = ChainQuestion::AskOrShowError(
        GatewayConfig::IsApprovedForAll(wallet, ChainContracts::Market(), ChainContracts::GetVexoAddress()));
    const std::optional<WideInt> isAllowed = co_await asking;
    if (!isAllowed || !turn.IsMine()) co_return;
    const bool mayMarketSell = !isAllowed->IsZero();
    // The permission is a transaction of its own, so this attempt ends here and the player has to
    // sell again afterwards. The lambda copies the wallet because `turn` no longer exists when it
    // runs.
    if (!mayMarketSell) {
        const std::string question = LocText::MarketVexoAllowance() + "\n" + LocText::Wallet::ThenSellAgain();
        co_return Confirm(question, LocText::Wallet::Allow(), [wallet] { AllowSales(wallet); });
    }

    const Task<ActionPtr> rating = GameServerAPI::DispatchAsync(GatewayConfig::GetExchangeRates());
    const ActionPtr rates = co_await rating;
    if (!turn.IsMine()) co_return;
    const Json& dollarsPerWeth = rates->answer["weth"]["usd"];
    if (rates->error || !dollarsPerWeth.IsNumber()) co_return ToastHelper::Show(LocText::Wallet::NoAnswer());
    // A price of 0.05 WETH becomes 50,000,000,000,000,000 units, and the order is built from this
    // integer. The dollars only appear in the question: at a rate of 2,000, they come to 100.
    const WideInt price = ChainContracts::ToTokenUnits(priceInWeth, wethDecimals);
    const std::string dollars = NumberText::Group(dollarsPerWeth.Number() * priceInWeth, 2);
    const std::string question =
        LocText::Wallet::SellVexo({vexoId, ChainContracts::FormatAmount(priceInWeth), dollars});
    // The nonce isn't loaded until the player agrees, since it could be outdated after a long wait
    // at the popup.
    Confirm(question, LocText::Wallet::Sell(), [vexoId, price] { CreateOrder(vexoId, price); });
}

Task<> SendVexo(std::string vexoId, std::string receiver) {
    const WalletTurn turn;
    if (!turn.IsMine()) co_return;
    const Task<bool> checking = ChainQuestion::MayReceive(receiver);
    const bool mayReceive = co_await checking;
    if (!mayReceive || !turn.IsMine()) co_return;
    constexpr const char* noPayment = "0x0";
    // The Vexo's ID serves both as the token to transfer and as the subject, so
    // HasPendingTransaction can report this Vexo while the transfer is under way.
    TransactionHelper::WriteContract(
        ChainContracts::GetVexoAddress(),
        "function safeTransferFrom(address _from, address _to, uint256 _tokenId) returns (bool)",
        {{"_from", turn.GetWallet()}, {"_to", receiver}, {"_tokenId", vexoId}}, noPayment, turn.GetWallet(),
        vexoId);
}

} // namespace

void VexoTrade::Sell(const std::string& vexoId, double price) {
    // Tests the converted amount, so this also stops a positive price that converts to zero units.
    if (ChainContracts::ToTokenUnits(price, wethDecimals) <= WideInt()) return Log::Error("Invalid price");
    PrepareSale(vexoId, price);
}

void VexoTrade::TakeBack(const MarketOrder& order) {
    // Nothing is loaded here, but the turn keeps a cancellation from starting while the wallet
    // waits for another answer or another task holds it.
    const WalletTurn turn;
    if (!turn.IsMine()) return;
    try {
        OrderExchange::Cancel(order, turn.GetWallet());
    } catch (const std::invalid_argument& error) {
        Log::Error("Can't cancel the offer: {}", error.what());
        ToastHelper::Show(LocText::Wallet::FaultyOffer());
    }
}

Task<std::optional<VexoBrief>> VexoTrade::FetchVexo(std::string vexoId) {
    const Task<ActionPtr> asking = GameServerAPI::DispatchAsync(StoreActions::GetGraphQLVexo(vexoId));
    const ActionPtr asked = co_await asking;
    // The market reports errors inside a successful response.
    const Json& answer = asked->answer;
    // Keeps a failed request apart from an answer without a Vexo. Only the failure gives nullopt,
    // which PostOrder turns into Unknown.
    if (asked->error || !answer["data"].IsObject() || answer["errors"].IsList()) co_return std::nullopt;
    co_return VexoBrief::FromJson(answer["data"]["vexo"]);
}

void VexoTrade::Move(const std::string& vexoId) {
    // Read once, so that the address in the question is also the one that receives the Vexo, even
    // if the login data changes meanwhile.
    const std::string receiver = GameServerAPI::Store()->GetLoginData()->secondaryAddress;
    const std::string question = LocText::MoveIdentityVexo() + "\n" + receiver;
    Confirm(question, LocText::Wallet::Move(), [=] { SendVexo(vexoId, receiver); });
}
