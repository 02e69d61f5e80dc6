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

void Ask(const std::string& question, const std::string& verb, std::function<void()> act) {
    const auto onAnswer = [act = std::move(act)](bool isAgreed) {
        if (isAgreed) act();
    };
    UIManager::Instance()->ShowOptionConfirmPopup("", question, verb, LocText::Cancel(), onAnswer);
}

/// Contracts tell a signature's last digit from 27 on, some wallets from 0 on.
std::string FitForContracts(std::string signature) {
    const std::size_t end = signature.size() - std::min<std::size_t>(2, signature.size());
    if (signature.ends_with("00")) signature.replace(end, 2, "1b");
    if (signature.ends_with("01")) signature.replace(end, 2, "1c");
    return signature;
}

/// Absent when there can't be one.
Task<Json> WriteOrder(std::string vexoId, WideInt price) {
    const WalletTurn turn;
    if (!turn.IsMine()) co_return Json();
    const Task<std::optional<WideInt>> asking =
        ChainQuestion::AskForPlayer(GatewayConfig::GetMakerNonce(turn.GetWallet()));
    const std::optional<WideInt> nonce = co_await asking;
    if (!nonce || !turn.IsMine()) co_return Json();
    co_return OrderExchange::MakeOrder(vexoId, price.ToDecimal(), static_cast<std::int64_t>(nonce->Low()),
                                       turn.GetWallet());
}

/// Whether the market has taken the offer. Asks for it when the answer was lost; none when that is lost, too.
Task<std::optional<bool>> PostOrder(std::string vexoId, std::string signature, Json order) {
    const Task<ActionPtr> posting =
        GameServerAPI::DispatchAsync(GatewayConfig::CreateOrder(signature, order));
    const ActionPtr posted = co_await posting;
    if (!posted->error && posted->answer["data"]["createOrder"].IsObject()) co_return true;
    Log::Error("The market takes no order: {}", posted->response.value_or(""));
    if (!posted->error || posted->error->IsRefusal()) co_return false;

    const Task<std::optional<VexoBrief>> looking = VexoTrade::Look(vexoId);
    const std::optional<VexoBrief> vexo = co_await looking;
    if (!vexo) co_return std::nullopt;
    const bool isThere = vexo->order && vexo->order->signature == signature;
    co_return isThere;
}

Task<> CreateOrder(std::string vexoId, WideInt price) {
    const Task<Json> writing = WriteOrder(vexoId, price);
    const Json order = co_await writing;
    if (order.IsAbsent()) co_return;
    const std::string wallet = order["maker"].Text();
    const Task<std::string> signing =
        TransactionHelper::OnSignTypeData(OrderExchange::MakeDocument(order).ToText(), wallet, vexoId);
    const Json answer = Json::Parse(co_await signing);
    if (answer["type"].Text() != "success") co_return;

    const Task<std::optional<bool>> posting =
        PostOrder(vexoId, FitForContracts(answer["data"].Text()), order);
    const std::optional<bool> isOffered = co_await posting;
    if (!WalletTurn::IsPlayers(wallet)) co_return;
    ToastHelper::Show(!isOffered   ? LocText::Market::MaybeOffered({vexoId})
                      : *isOffered ? LocText::Wallet::Offered({vexoId})
                                   : LocText::Wallet::OfferFailed());
    TransactionHelper::TellArrived(vexoId);
}

void AllowSales(const std::string& wallet) {
    TransactionHelper::WriteContract(
        ChainContracts::GetVexoAddress(),
        "function setApprovalForAll(address _spender, bool _value) returns (bool)",
        {{"_spender", ChainContracts::Market()}, {"_value", true}}, "0x0", wallet);
}

Task<> PrepareSale(std::string vexoId, double amount) {
    const WalletTurn turn;
    if (!turn.IsMine()) co_return;
    const std::string wallet = turn.GetWallet();
    const Task<std::optional<WideInt>> asking = ChainQuestion::AskForPlayer(
        GatewayConfig::IsApprovedForAll(wallet, ChainContracts::Market(), ChainContracts::GetVexoAddress()));
    const std::optional<WideInt> isAllowed = co_await asking;
    if (!isAllowed || !turn.IsMine()) co_return;
    if (isAllowed->IsZero())
        co_return Ask(LocText::MarketVexoAllowance() + "\n" + LocText::Wallet::ThenSellAgain(),
                      LocText::Wallet::Allow(), [wallet] { AllowSales(wallet); });

    const Task<ActionPtr> rating = GameServerAPI::DispatchAsync(GatewayConfig::GetExchangeRates());
    const ActionPtr rates = co_await rating;
    if (!turn.IsMine()) co_return;
    const Json& rate = rates->answer["weth"]["usd"];
    if (rates->error || !rate.IsNumber()) co_return ToastHelper::Show(LocText::Wallet::NoAnswer());
    const WideInt price = ChainContracts::ToTokenUnits(amount, 18);
    Ask(LocText::Wallet::SellVexo(
            {vexoId, ChainContracts::Spell(amount), NumberText::Group(rate.Number() * amount, 2)}),
        LocText::Wallet::Sell(), [vexoId, price] { CreateOrder(vexoId, price); });
}

Task<> Send(std::string vexoId, std::string receiver) {
    const WalletTurn turn;
    if (!turn.IsMine()) co_return;
    const Task<bool> checking = ChainQuestion::MayReceive(receiver);
    const bool mayReceive = co_await checking;
    if (!mayReceive || !turn.IsMine()) co_return;
    TransactionHelper::WriteContract(
        ChainContracts::GetVexoAddress(),
        "function safeTransferFrom(address _from, address _to, uint256 _tokenId) returns (bool)",
        {{"_from", turn.GetWallet()}, {"_to", receiver}, {"_tokenId", vexoId}}, "0x0", turn.GetWallet(),
        vexoId);
}

} // namespace

void VexoTrade::Sell(const std::string& vexoId, double price) {
    if (ChainContracts::ToTokenUnits(price, 18) <= WideInt()) return Log::Error("Invalid price");
    PrepareSale(vexoId, price);
}

void VexoTrade::TakeBack(const MarketOrder& order) {
    const WalletTurn turn;
    if (!turn.IsMine()) return;
    try {
        OrderExchange::Cancel(order, turn.GetWallet());
    } catch (const std::invalid_argument& error) {
        Log::Error("The offer can't be taken back: {}", error.what());
        ToastHelper::Show(LocText::Wallet::FaultyOffer());
    }
}

Task<std::optional<VexoBrief>> VexoTrade::Look(std::string vexoId) {
    const Task<ActionPtr> asking = GameServerAPI::DispatchAsync(StoreActions::GetGraphQLVexo(vexoId));
    const ActionPtr asked = co_await asking;
    // What the market refuses stands inside a good answer.
    const Json& answer = asked->answer;
    if (asked->error || !answer["data"].IsObject() || answer["errors"].IsList()) co_return std::nullopt;
    co_return VexoBrief::FromJson(answer["data"]["vexo"]);
}

void VexoTrade::Move(const std::string& vexoId) {
    const std::string receiver = GameServerAPI::Store()->GetLoginData()->secondaryAddress;
    Ask(LocText::MoveIdentityVexo() + "\n" + receiver, LocText::Wallet::Move(),
        [=] { Send(vexoId, receiver); });
}
