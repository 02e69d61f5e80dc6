/*
 * Runs the two purchases, articles from the store and Vexos from other players, as coroutines that
 * check everything again before they ask the wallet. Both load the current offer, compare it with
 * what the player agreed to, check the token allowance and only then send the payment through
 * TransactionHelper. A difference leads back to a question to the player instead of a payment.
 * Each flow holds a WalletTurn and asks it after each wait whether it may go on. Amounts are
 * compared as whole numbers in the token's smallest unit, while floating-point values serve for
 * display and for the early balance check.
 */
#include "economy/wallet/TokenPurchase.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/chain/ChainContracts.h"
#include "economy/wallet/ChainQuestion.h"
#include "economy/wallet/OrderExchange.h"
#include "economy/wallet/TransactionHelper.h"
#include "economy/wallet/VexoTrade.h"
#include "economy/wallet/WalletTurn.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "localization/texts/WalletTexts.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/MarketOrder.h"
#include "models/economy/ShopData.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/GatewayConfig.h"
#include "store/actions/ShopActions.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {

using ChainContracts::FormatAmount;

/// Digits after the decimal point in amounts of these tokens.
constexpr int usdcDecimals = 6;
constexpr int wethDecimals = 18;

// Together with the leading 0, the value has 64 hex digits, which fill a uint256 exactly, and
// equals 2^252 - 1. No subject ID is passed, since this request doesn't pay for anything yet.
void Allow(ChainToken token, const std::string& spender, const std::string& wallet) {
    // Practically unlimited. The leading 0 keeps it from being read as a negative number.
    static const std::string unlimited = "0x0" + std::string(63, 'f');
    TransactionHelper::WriteContract(ChainContracts::GetTokenAddress(token),
                                     "function approve(address _spender, uint256 _value) returns (bool)",
                                     {{"_spender", spender}, {"_value", unlimited}}, "0x0", wallet);
}

/// Returns whether the contract may take this amount from the wallet. If not, asks the player to allow it.
Task<bool> CheckAllowance(std::string spender, ChainToken token, WideInt price, std::string wallet,
                          LocText::Text question) {
    // The allowance belongs to a combination of wallet, spender and token, so each contract and
    // each token needs its own.
    const Task<std::optional<WideInt>> asking = ChainQuestion::AskOrShowError(
        GatewayConfig::GetAllowance(wallet, spender, ChainContracts::GetTokenAddress(token)));
    const std::optional<WideInt> allowance = co_await asking;
    if (!allowance) co_return false;
    // An allowance equal to the price is enough: 5,000,000 units cover a price of 5,000,000.
    if (*allowance >= price) co_return true;
    const std::string text =
        fmt::format("{}\n{}\n{}", question(), LocText::Wallet::NoLimit(), LocText::Wallet::ThenBuyAgain());
    // Copies its values, since the coroutine has ended by the time the player answers. If another
    // player has signed in by then, TransactionHelper::WriteContract compares the wallets and
    // sends nothing.
    const auto onAnswer = [=](bool isAllowed) {
        if (isAllowed) Allow(token, spender, wallet);
    };
    UIManager::Instance()->ShowOptionConfirmPopup("", text, LocText::Wallet::Allow(), LocText::Cancel(),
                                                  onAnswer);
    // Ends the purchase even if the player is about to agree, because the approval is a
    // transaction of its own that has to be processed first.
    co_return false;
}

void ReportFaultyOffer(const std::string& reason) {
    Log::Error("Can't buy this offer: {}", reason);
    ToastHelper::Show(LocText::Wallet::FaultyOffer());
}

// Articles

std::string SendPayment(const std::string& sku, const Json& order, const std::string& wallet) {
    constexpr const char* noCoins = "0x0"; // the price is paid in tokens
    const Json& price = order["total_price"];
    // Translates the field names of the store's order into those of the contract's struct. The
    // names must match the signature below, or ABI throws std::invalid_argument, which PayOrder
    // catches.
    const Json values{{"payService", order["pay_service"]},
                      {"orderId", order["code_bytes"]},
                      {"validUntil", order["expired_at_unix"]},
                      {"price", price["amount"]},
                      {"nonce", order["nonce"]},
                      {"paymentToken", Letters::Lower(price["token_address"].Text())}};
    // The SKU is the subject ID. Once the wallet has confirmed, HasPendingTransaction returns true
    // for it, which keeps OrderArticle from ordering the article again too early.
    return TransactionHelper::WriteContract(ChainContracts::ZemboStore(),
                                            "function payWithToken((address payService, bytes32 orderId, "
                                            "uint256 validUntil, uint256 price, uint256 "
                                            "nonce, address paymentToken) order, bytes signature) payable",
                                            {{"order", values}, {"signature", order["signature"]}}, noCoins,
                                            wallet, sku);
}

// The event is tracked as soon as the request is on its way to the wallet, so it counts attempts
// and not completed payments. If the order can't be encoded, the exception skips the event.
void PayOrder(const ShopItemOffer& article, const Json& order, const std::string& wallet) {
    try {
        const std::string id = SendPayment(article.item.sku, order, wallet);
        AnalyticManager::AddTrackEvent(AnalyticsEvents::GemShopClickBuy(
            id, article.item.sku, article.item.quantity, static_cast<float>(article.item.price),
            GameServerAPI::Store()->GetCurrencies()->GetAmountInt(CurrencyId::gem), wallet));
    } catch (const std::invalid_argument& error) {
        ReportFaultyOffer(error.what());
    }
}

// Only a refusal comes with a reason from the store. Other errors are shown as a missing answer.
void ShowStoreError(const ApiError& error) {
    ToastHelper::Show(error.IsRefusal() ? ErrorText(error) : LocText::Wallet::NoAnswer());
}

std::optional<ShopItemOffer> FindArticle(const Json& items, const std::string& sku) {
    // A list that can't be read counts as empty, so the article is then treated as no longer
    // offered.
    const auto articles =
        JsonRecord::Read<std::vector<ShopItemOffer>>(items).value_or(std::vector<ShopItemOffer>());
    const auto getSku = [](const ShopItemOffer& article) { return article.item.sku; };
    const auto found = std::ranges::find(articles, sku, getSku);
    return found == articles.end() ? std::nullopt : std::optional(*found);
}

/// Returns the price of an order in the smallest units of USDC, or nothing if it's in another token.
std::optional<WideInt> ReadUsdcPrice(const Json& order) {
    const Json& total = order["total_price"];
    const std::string usdc = ChainContracts::GetTokenAddress(ChainToken::USDC);
    // Addresses are hex numbers whose letters may be written in either case, so a plain comparison
    // could reject the right token.
    if (!Letters::EqualIgnoringCase(total["token_address"].Text(), usdc)) return std::nullopt;
    return WideInt::FromDecimal(total["amount"].Text());
}

// Takes its parameters by value, since the coroutine goes on after BuyArticle has returned and
// references to the caller's objects could dangle. The order of the steps matters: nothing is
// requested from the wallet until quantity, price and allowance have been checked.
Task<> OrderArticle(ShopItemOffer article, std::string recipientId, Callback<const ShopItemOffer&> askAgain) {
    // Prevents a second purchase meanwhile. IsMine becomes false if another player signs in.
    const WalletTurn turn;
    if (!turn.IsMine()) co_return;
    Log::Info("HandleBuyBundleAsync: {} price: {} quantity: {}", article.item.sku, article.item.price,
              article.item.quantity);
    // If a payment for this article is pending, the store returns the old offer until it has
    // registered the payment.
    if (TransactionHelper::HasPendingTransaction(article.item.sku))
        co_return ToastHelper::Show(LocText::Wallet::StillPaying());
    const Task<ActionPtr> reading = GameServerAPI::DispatchAsync(StoreActions::Store_GetItems(recipientId));
    const ActionPtr read = co_await reading;
    if (!turn.IsMine()) co_return;
    if (read->error) co_return ShowStoreError(*read->error);
    const std::optional<ShopItemOffer> current = FindArticle(read->answer["items"], article.item.sku);
    // False as well if the article is gone. Only the quantity is compared here, since the binding
    // price comes with the order below.
    const bool isSameQuantity = current && current->TotalQuantity() == article.TotalQuantity();
    if (!isSameQuantity) {
        ToastHelper::Show(LocText::Wallet::OfferChanged());
        // The turn is still held during this call, so the callback has to ask the player first
        // instead of starting the next purchase directly.
        if (current) askAgain(*current);
        co_return;
    }

    const Task<ActionPtr> ordering =
        GameServerAPI::DispatchAsync(StoreActions::StoreOrderItem(article.item.sku, recipientId));
    const ActionPtr ordered = co_await ordering;
    if (!turn.IsMine()) co_return;
    if (ordered->error) co_return ShowStoreError(*ordered->error);

    // Refers into `ordered`, which lives in the coroutine until its end, so the reference stays
    // valid during the wait for the allowance.
    const Json& order = ordered->answer;
    const std::optional<WideInt> price = ReadUsdcPrice(order);
    if (!price) co_return ReportFaultyOffer("Only support mainnet");
    // Rounds instead of truncating, since a product such as 4.99 * 1,000,000 may end up slightly
    // below 4,990,000 and would then differ from the store's price by one unit.
    const WideInt agreedPrice(std::llround(article.item.price * std::pow(10, usdcDecimals)));
    if (*price != agreedPrice) {
        // Changes this coroutine's own copy, so the player is asked with the new price and the
        // next comparison uses it. An amount of 5490000 becomes 5.49.
        article.item.price = ChainContracts::ParseAmount(price->ToDecimal(), usdcDecimals);
        ToastHelper::Show(LocText::Wallet::PriceChanged());
        co_return askAgain(article);
    }

    const Task<bool> allowing = CheckAllowance(ChainContracts::ZemboStore(), ChainToken::USDC, *price,
                                               turn.GetWallet(), LocText::StoreAllowance);
    const bool mayTake = co_await allowing;
    // The player may have changed during the allowance check, so the turn is asked once more right
    // before the payment.
    if (mayTake && turn.IsMine()) PayOrder(article, order, turn.GetWallet());
}

// Vexos

/// Whether the order sells exactly this Vexo, and its price is a plain number. A seller could offer another
/// contract's token with the same number, or write a price with leading zeros.
bool IsHonest(const MarketOrder& order, const std::string& vexoId) {
    // This must come first, since front() needs an asset. It also rules out bundles, whose other
    // contents the player wouldn't see.
    if (order.assets.size() != 1) return false;
    const MarketOrder::Asset& asset = order.assets.front();
    const bool sellsThisVexo =
        asset.id == vexoId && Letters::EqualIgnoringCase(asset.address, ChainContracts::GetVexoAddress());
    // Converting the number back to text reveals other spellings: "0100" is read as 100 and
    // written as "100", which doesn't match. Zero and unreadable prices fail too. The dollar price
    // only has to be a number, since it is just displayed.
    const std::optional<WideInt> price = WideInt::FromDecimal(order.currentPrice);
    // The price could have leading zeros, for example.
    const bool isPlainPrice = price && *price > WideInt() && price->ToDecimal() == order.currentPrice;
    return sellsThisVexo && isPlainPrice && NumberText::Parse<double>(order.currentPriceUsd).has_value();
}

/// Pays for the Vexo if the offer is still the one that the player has seen. Otherwise returns the current
/// offer, if there is one.
Task<std::optional<MarketOrder>> SettleOrder(std::string vexoId, MarketOrder order,
                                             Callback<const std::string&> onSent) {
    const WalletTurn turn;
    if (!turn.IsMine()) co_return std::nullopt;
    // The player may have seen an old offer, so load the current one.
    const Task<std::optional<VexoBrief>> looking = VexoTrade::FetchVexo(vexoId);
    const std::optional<VexoBrief> current = co_await looking;
    if (!turn.IsMine()) co_return std::nullopt;
    if (!current) {
        ToastHelper::Show(LocText::Wallet::NoAnswer());
        co_return std::nullopt;
    }
    const std::optional<MarketOrder>& offer = current->order;
    // Both have to match: the signature identifies the offer, and the price is what the player has
    // seen. Comparing the price as text is exact, since IsHonest admits only one spelling of a
    // number.
    const bool isSameOffer =
        offer && offer->signature == order.signature && offer->currentPrice == order.currentPrice;
    if (!isSameOffer) {
        ToastHelper::Show(offer ? LocText::Wallet::PriceChanged() : LocText::Wallet::NotForSale());
        TransactionHelper::onTransacted(); // screens have to refresh, since the offer has changed
        // Empty if the Vexo is no longer for sale, so PayForVexo doesn't ask again.
        co_return offer;
    }

    // BuyVexo has already checked with IsHonest that the price can be read, so the fallback of
    // zero isn't used here.
    const WideInt price = WideInt::FromDecimal(order.currentPrice).value_or(WideInt());
    const Task<bool> allowing = CheckAllowance(ChainContracts::Market(), ChainToken::WETH, price,
                                               turn.GetWallet(), LocText::MarketWethAllowance);
    const bool mayTake = co_await allowing;
    if (!mayTake || !turn.IsMine()) co_return std::nullopt;
    try {
        onSent(OrderExchange::Settle(order, turn.GetWallet()));
    } catch (const std::invalid_argument& error) {
        ReportFaultyOffer(error.what());
    }
    // Nothing is returned after a payment request either, since the result only says whether there
    // is another offer to ask about.
    co_return std::nullopt;
}

/// Pays for the Vexo or, if the offer has changed, asks the player again.
Task<> PayForVexo(std::string vexoId, MarketOrder order, Callback<const std::string&> onSent) {
    // SettleOrder is a coroutine of its own so that its WalletTurn has ended before BuyVexo starts
    // the next one. Within SettleOrder, the new question would collide with the turn that is still
    // held.
    const Task<std::optional<MarketOrder>> settling = SettleOrder(vexoId, std::move(order), onSent);
    const std::optional<MarketOrder> other = co_await settling;
    if (other) TokenPurchase::BuyVexo(vexoId, *other, onSent);
}

Task<> AskForVexo(std::string vexoId, MarketOrder order, Callback<const std::string&> onSent) {
    const WalletTurn turn;
    if (!turn.IsMine()) co_return;
    const Task<std::optional<RpcItemsResult>> reading = ChainQuestion::ReadBalances(turn.GetWallet());
    const std::optional<RpcItemsResult> balances = co_await reading;
    if (!turn.IsMine()) co_return;
    if (!balances) co_return ToastHelper::Show(LocText::Wallet::NoAnswer());

    // Good enough for the question and the balance check. SettleOrder compares the exact price
    // later. "1500000000000000000" becomes 1.5.
    const double price = ChainContracts::ParseAmount(order.currentPrice, wethDecimals);
    const double balance =
        balances->GetBalance(CurrencyId::weth, ChainContracts::GetTokenAddress(ChainToken::WETH));
    if (balance < price)
        co_return ToastHelper::Show(
            LocText::Wallet::TooExpensive({FormatAmount(price), FormatAmount(balance)}));
    const std::string dollars = NumberText::Group(ChainContracts::ParseAmount(order.currentPriceUsd, 0), 2);
    const std::string question =
        LocText::Wallet::BuyVexo({vexoId, FormatAmount(price), dollars, FormatAmount(balance)});
    // The turn ends while the popup is open, so an undecided player doesn't block other purchases.
    // PayForVexo starts a new turn and loads the offer again, however long the answer took.
    const auto onAnswer = [=](bool isBuying) {
        if (isBuying) PayForVexo(vexoId, order, onSent);
    };
    UIManager::Instance()->ShowOptionConfirmPopup(
        "", question, LocText::Wallet::BuyFor({FormatAmount(price)}), LocText::Cancel(), onAnswer);
}

} // namespace

void TokenPurchase::BuyArticle(const ShopItemOffer& article, const std::string& recipientId,
                               Callback<const ShopItemOffer&> askAgain) {
    OrderArticle(article, recipientId, std::move(askAgain));
}

// A changed offer from PayForVexo comes through here as well, so it passes the same check before
// the player sees it.
void TokenPurchase::BuyVexo(const std::string& vexoId, const MarketOrder& order,
                            Callback<const std::string&> onSent) {
    if (!IsHonest(order, vexoId)) return ReportFaultyOffer("Invalid order");
    AskForVexo(vexoId, order, std::move(onSent));
}
