#include "Contracts.h"

#include "Creatures.h"
#include "Dates.h"
#include "Diary.h"
#include "Ledger.h"
#include "Market.h"
#include "Store.h"
#include "Withdrawals.h"
#include "World.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <span>
#include <stdexcept>

using CallData::Bytes;
using CallData::Word;
using CallData::WordAt;

namespace {

constexpr std::array documents{"creatures", "market", "players", "wallets"};

/// A selector is the part of a call that names the function.
constexpr std::size_t selectorDigits = 8;

/// The amount of an unlimited allowance.
const std::string unlimited = "0x0" + std::string(63, 'f');

struct Call {
    World& world;
    Ledger ledger;
    std::string wallet;
    std::string contract;
    std::string data; ///< The arguments. Run expects the selector before them.

    /// Throws an error that names the first word that differs.
    void Expect(const std::string& expected) const {
        if (data == expected) return;
        const auto differs = std::ranges::mismatch(data, expected).in1 - data.begin();
        throw std::runtime_error(
            fmt::format("Word {} of the call isn't what the contract expects", differs / 64));
    }
};

// Tokens

void Approve(const Call& call) {
    const bool isDollar = call.contract == call.ledger.Contract("usdc");
    const std::string spender = call.ledger.Contract(isDollar ? "store" : "market");
    call.Expect(Word(spender) + Word(unlimited));
    call.ledger.SetAllowance(call.wallet, call.contract, spender, CallData::Parse(unlimited));
}

void Transfer(const Call& call) {
    const std::string receiver = CallData::ToAddress(WordAt(call.data, 0));
    call.Expect(Word(receiver) + Word(WordAt(call.data, 1)));
    call.ledger.Transfer(call.contract, call.wallet, receiver, WordAt(call.data, 1));
}

// Vexos

/// Allows the market to sell all Vexos of a wallet. This is stored as an allowance of 1.
void ApproveAll(const Call& call) {
    const std::string market = call.ledger.Contract("market");
    call.Expect(Word(market) + Word("1"));
    call.ledger.SetAllowance(call.wallet, call.contract, market, 1);
}

void TransferVexo(const Call& call) {
    const std::string receiver = CallData::ToAddress(WordAt(call.data, 1));
    const std::string id = WordAt(call.data, 2).str();
    call.Expect(Word(call.wallet) + Word(receiver) + Word(id));
    Creatures::Transfer(call.world, id, call.wallet, receiver);
    Market::RemoveOrder(call.world, id);
}

// The publisher's store

void PayWithToken(const Call& call) {
    // The order's id is the second word.
    const std::string id = "0x" + call.data.substr(std::min<std::size_t>(64, call.data.size()), 64);
    const json::object& order = Store::FindOrder(call.world, id);
    const json::value& price = order.at("total_price");
    const std::string token(price.at("token_address").as_string());
    const auto toWord = [](const json::value& value) {
        return value.is_string() ? Word(value.as_string()) : Word(CallData::Number(value.as_int64()));
    };
    constexpr std::string_view signaturePlace = "0xe0"; // in bytes: after seven words
    call.Expect(toWord(order.at("pay_service")) + toWord(order.at("code_bytes")) +
                toWord(order.at("expired_at_unix")) + toWord(price.at("amount")) + toWord(order.at("nonce")) +
                Word(token) + Word(signaturePlace) + Bytes(order.at("signature").as_string()));
    const std::string& store = call.contract; // takes the money itself, so it's both spender and receiver
    call.ledger.TransferFrom(token, call.wallet, store, store,
                             CallData::Parse(price.at("amount").as_string()));
    Store::Deliver(call.world, id);
}

// Withdrawals

/// Pays the total that was signed for a wallet, minus the amount that it has already received.
void ClaimReward(const Call& call) {
    const std::string wallet = CallData::ToAddress(WordAt(call.data, 0));
    const std::string token = CallData::ToAddress(WordAt(call.data, 1));
    const CallData::Number nonce = WordAt(call.data, 4); // after the total and its date
    const json::object& reward = Withdrawals::FindSigned(call.world, wallet, token, nonce);
    const std::string total(reward.at("signedTotal").as_string());
    const std::time_t validFrom = Dates::Parse(reward.at("signatureValidFrom").as_string());
    constexpr std::string_view signaturePlace = "0xc0"; // in bytes: after six words
    call.Expect(Word(wallet) + Word(token) + Word(total) + Word(CallData::Number(validFrom)) + Word(nonce) +
                Word(signaturePlace) + Bytes(reward.at("signature").as_string()));
    if (validFrom > std::time(nullptr)) throw std::runtime_error("The signature isn't valid yet");
    const CallData::Number due = CallData::Parse(total);
    const CallData::Number paid = call.ledger.GetClaimed(wallet, token);
    if (due <= paid) throw std::runtime_error("That was claimed before");
    call.ledger.Transfer(token, call.contract, wallet, due - paid);
    call.ledger.SetClaimed(wallet, token, due);
    Withdrawals::MarkClaimed(call.world, wallet, token, nonce);
}

// The market

constexpr std::string_view exchange = "4f524445525f45584348414e4745"; // "ORDER_EXCHANGE"
const std::string toExchange = Word("0x40") + Word("0x80") + Bytes(exchange);

/// Returns the call that the market forwards to its exchange, including its selector.
std::string ReadInnerCall(const std::string& data) {
    if (!data.starts_with(toExchange)) throw std::runtime_error("The market knows only its exchange");
    const std::string rest = data.substr(toExchange.size());
    // The first word is the number of bytes that follow. Each of them has two digits.
    const std::size_t digits = 2 * WordAt(rest, 0).convert_to<std::size_t>();
    const std::string inner = rest.substr(64, digits);
    const bool isComplete = inner.size() >= selectorDigits && Bytes(inner) == rest;
    if (!isComplete) throw std::runtime_error("The call for the exchange is cut off");
    return inner;
}

void Settle(const Call& call) {
    // The call consists of words of 32 bytes:
    //      0  where the details begin
    //      1  the price
    //      2  the details: where the order and the signature begin, two zeros, and the wallet twice
    //      8  the order: its length and 18 words, of which the last but one is the creature's id
    //     27  the signature
    constexpr std::size_t idPlace = 25;
    const std::string id = WordAt(call.data, idPlace).str();
    const json::object offer = Market::FindOffer(call.world, id);
    const std::string order = Bytes(Market::EncodeOrder(call.world, offer));
    const std::string price(offer.at("currentPrice").as_string());
    const std::string seller(offer.at("maker").as_string());
    // In bytes, which have two digits each. The last two are counted from the beginning of the details.
    constexpr std::string_view detailsPlace = "0x40"; // after two words
    constexpr std::string_view orderPlace = "0xc0";   // after six words
    const CallData::Number signaturePlace = 6 * 32 + order.size() / 2;
    call.Expect(Word(detailsPlace) + Word(price) + Word(orderPlace) + Word(signaturePlace) + Word("0") +
                Word("0") + Word(call.wallet) + Word(call.wallet) + order +
                Bytes(offer.at("signature").as_string()));
    const std::string weth = call.ledger.Contract("weth");
    const CallData::Number amount = CallData::Parse(price);
    const CallData::Number fee = amount * Market::feeBasisPoints / 10'000;
    call.ledger.TransferFrom(weth, call.wallet, call.contract, seller, amount);
    call.ledger.Transfer(weth, seller, call.contract, fee);
    Creatures::Transfer(call.world, id, seller, call.wallet);
    Market::RemoveOrder(call.world, id);
}

void Cancel(const Call& call) {
    constexpr std::size_t idPlace = 18; // in words
    const std::string id = WordAt(call.data, idPlace).str();
    const json::object offer = Market::FindOffer(call.world, id);
    constexpr std::string_view orderPlace = "0x20"; // in bytes: after this word
    call.Expect(Word(orderPlace) + Bytes(Market::EncodeOrder(call.world, offer)));
    if (offer.at("maker") != json::value(call.wallet))
        throw std::runtime_error("That's somebody else's offer");
    Market::RemoveOrder(call.world, id);
}

using Function = void (*)(const Call& call);
struct KnownFunction {
    std::string_view contract;
    std::string_view name; ///< Its selector, in hexadecimal digits.
    Function function;
};

void Run(const Call& call, std::span<const KnownFunction> functions) {
    const std::string name = call.data.substr(0, selectorDigits);
    for (const KnownFunction& one : functions) {
        if (call.ledger.Contract(one.contract) != call.contract || one.name != name) continue;
        Call withoutName = call;
        withoutName.data = call.data.substr(name.size());
        return one.function(withoutName);
    }
    throw std::runtime_error(fmt::format("The contract {} has no such function", call.contract));
}

void CallExchange(const Call& call) {
    static constexpr KnownFunction functions[]{{"market", "0abe93d8", &Settle},
                                               {"market", "b910b664", &Cancel}};
    Call inner = call;
    inner.data = ReadInnerCall(call.data);
    Run(inner, functions);
}

constexpr KnownFunction functions[]{
    {"weth", "095ea7b3", &Approve},       {"usdc", "095ea7b3", &Approve},
    {"weth", "a9059cbb", &Transfer},      {"usdc", "a9059cbb", &Transfer},
    {"vkx", "a9059cbb", &Transfer},       {"zlt", "a9059cbb", &Transfer},
    {"vexo", "a22cb465", &ApproveAll},    {"vexo", "42842e0e", &TransferVexo},
    {"store", "b6973d69", &PayWithToken}, {"market", "95a4ec00", &CallExchange},
    {"reward", "112899b2", &ClaimReward},
};

std::string Text(const json::object& transaction, const char* member) {
    const json::value* text = transaction.if_contains(member);
    return text ? std::string(text->as_string()) : "";
}

void Apply(World& world, const std::string& wallet, const json::object& transaction) {
    const std::string to = Text(transaction, "to");
    const std::string data = Text(transaction, "data");
    const CallData::Number value = CallData::Parse(Text(transaction, "value"));
    const Ledger ledger(world);
    if (data.empty()) {
        ledger.Transfer("", wallet, to, value);
    } else {
        if (value != 0 || !data.starts_with("0x")) throw std::runtime_error("Contracts here take no coins");
        Run({.world = world, .ledger = ledger, .wallet = wallet, .contract = to, .data = data.substr(2)},
            functions);
    }
    Diary::Add(world["wallets"].at("sent").as_object(), wallet, 1);
}

/// Undoes all changes by contracts when it is destroyed, unless KeepChanges was called.
class Rollback {
public:
    explicit Rollback(World& world)
        : world(world) {
        for (const char* name : documents) before.push_back(world[name]);
    }
    ~Rollback() {
        for (std::size_t i = 0; i < before.size(); i++) world[documents[i]] = std::move(before[i]);
    }
    Rollback(const Rollback&) = delete;

    void KeepChanges() {
        before.clear();
        for (const char* name : documents) world.Keep(name);
    }

private:
    World& world;
    std::vector<json::object> before;
};

} // namespace

void Contracts::Execute(World& world, const std::string& wallet, const json::object& transaction) {
    Rollback rollback(world);
    Apply(world, wallet, transaction);
    rollback.KeepChanges();
}
void Contracts::Simulate(World& world, const std::string& wallet, const json::object& transaction) {
    const Rollback rollback(world);
    Apply(world, wallet, transaction);
}

std::string Contracts::Query(World& world, const std::string& contract, const std::string& data) {
    const Ledger ledger(world);
    const std::string name = data.substr(0, 2 + selectorDigits); // after "0x"
    const std::string words = data.substr(name.size());
    const auto encode = [](const CallData::Number& number) { return "0x" + Word(number); };
    const auto wallet = [&](std::size_t place) { return CallData::ToAddress(WordAt(words, place)); };
    const bool asksForAllowance = name == "0xdd62ed3e";
    const bool asksForOperator = name == "0xe985e9c5" && contract == ledger.Contract("vexo");
    if (asksForAllowance || asksForOperator)
        return encode(ledger.GetAllowance(wallet(0), contract, wallet(1)));
    const bool asksForClaimed = name == "0x18d7b4ec" && contract == ledger.Contract("reward");
    if (asksForClaimed) return encode(ledger.GetClaimed(wallet(0), wallet(1)));
    constexpr std::string_view makerNonce = "cd370bb2";
    const bool isForExchange = name == "0x95a4ec00";
    if (isForExchange && ReadInnerCall(words).starts_with(makerNonce))
        return encode(world["chain"].at("makerNonce").as_int64());
    throw std::runtime_error("execution reverted");
}
