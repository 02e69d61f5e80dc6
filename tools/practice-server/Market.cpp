#include "Market.h"

#include "Creatures.h"
#include "JsonBody.h"
#include "Ledger.h"
#include "Routes.h"
#include "Topics.h"
#include "World.h"

#include <fmt/core.h>
#include <openssl/sha.h>

#include <algorithm>
#include <charconv>

namespace {

json::object& Orders(World& world) {
    return world["market"].at("orders").as_object();
}

/// Returns the number after a word in a query; 0 if there is none.
std::size_t ReadNumber(std::string_view query, std::string_view word) {
    const std::size_t at = query.find(word);
    if (at == std::string_view::npos) return 0;
    const std::string_view rest = query.substr(at + word.size());
    std::size_t number = 0;
    std::from_chars(rest.data(), rest.data() + rest.size(), number);
    return number;
}

/// Returns the words of a list in a query, in lower case: "classes: [Plant, Bug]".
std::vector<std::string> ReadList(std::string_view query, std::string_view name) {
    std::vector<std::string> words;
    const std::size_t at = query.find(name);
    const std::size_t begin = query.find('[', at);
    if (at == std::string_view::npos || begin == std::string_view::npos) return words;
    bool isInWord = false;
    for (const char letter : query.substr(begin, query.find(']', begin) - begin)) {
        const bool isLetter = std::isalnum(static_cast<unsigned char>(letter)) || letter == '-';
        if (isLetter && !isInWord) words.emplace_back();
        if (isLetter) words.back() += static_cast<char>(std::tolower(letter));
        isInWord = isLetter;
    }
    return words;
}

/// Converts the market's names of parts, such as "horn-thistle", to the ids of their
/// cards, such as "plant-horn-02".
json::array FindAbilities(World& world, const std::vector<std::string>& parts) {
    json::array abilities;
    for (const auto& [className, slots] : world["parts"]) {
        for (const auto& [slot, names] : slots.as_object()) {
            int number = 0;
            for (const json::value& name : names.as_array()) {
                number += 2; // parts have even numbers
                const std::string part =
                    fmt::format("{}-{}", std::string_view(slot), std::string_view(name.as_string()));
                if (std::ranges::count(parts, part) == 0) continue;
                const std::string ability =
                    fmt::format("{}-{}-{:02}", std::string_view(className), std::string_view(slot), number);
                abilities.push_back(json::value(ability));
            }
        }
    }
    return abilities;
}

/// Returns the creatures for sale that match the query, cheapest first.
json::array Search(World& world, const std::string& query) {
    const json::object body{{"classes", json::value_from(ReadList(query, "classes:"))},
                            {"parts", {{"all", FindAbilities(world, ReadList(query, "parts:"))}}}};
    std::vector<std::pair<double, json::object>> found;
    for (const json::value& one : world["creatures"].at("creatures").as_array()) {
        const json::value order = Market::GetOrder(world, one.as_object());
        if (!order.is_object() || !Creatures::Matches(one.as_object(), body)) continue;
        found.emplace_back(std::stod(std::string(order.at("currentPrice").as_string())),
                           Creatures::Describe(world, one.as_object()));
    }
    std::ranges::stable_sort(found, {}, [](const auto& offer) { return offer.first; });
    json::array results;
    // ReadNumber expects the number right after the word, which therefore includes the space.
    const std::size_t from = ReadNumber(query, "from: ");
    const std::size_t size = ReadNumber(query, "size: ");
    for (std::size_t i = from; i < std::min(found.size(), from + size); i++)
        results.push_back(found[i].second);
    return results;
}

/// Describes the fields of one of the market's records, with their types.
json::array Fields(std::initializer_list<std::pair<const char*, const char*>> fields) {
    json::array list;
    for (const auto& [name, type] : fields) list.push_back({{"name", name}, {"type", type}});
    return list;
}

/// Returns the document that a wallet signs to sell a creature. Only the parameters differ from sale to sale.
json::object MakeOrderDocument(World& world, const std::string& wallet, const json::value& id,
                               const json::value& price, std::int64_t startedAt) {
    constexpr std::int64_t duration = 180 * 86'400;
    const Ledger ledger(world);
    const json::object asset{{"id", id}, {"addr", ledger.Contract("vexo")}, {"erc", "1"}, {"quantity", "0"}};
    const json::object message{{"maker", wallet},
                               {"kind", "1"},
                               {"assets", json::array{asset}},
                               {"expiredAt", std::to_string(startedAt + duration)},
                               {"paymentToken", ledger.Contract("weth")},
                               {"startedAt", std::to_string(startedAt)},
                               {"basePrice", price},
                               {"endedAt", "0"},
                               {"endedPrice", "0"},
                               {"expectedState", "0"},
                               {"nonce", std::to_string(world["chain"].at("makerNonce").as_int64())},
                               {"marketFeePercentage", std::to_string(Market::feeBasisPoints)}};
    const json::object types{
        {"Asset",
         Fields({{"erc", "uint8"}, {"addr", "address"}, {"id", "uint256"}, {"quantity", "uint256"}})},
        {"Order", Fields({{"maker", "address"},
                          {"kind", "uint8"},
                          {"assets", "Asset[]"},
                          {"expiredAt", "uint256"},
                          {"paymentToken", "address"},
                          {"startedAt", "uint256"},
                          {"basePrice", "uint256"},
                          {"endedAt", "uint256"},
                          {"endedPrice", "uint256"},
                          {"expectedState", "uint256"},
                          {"nonce", "uint256"},
                          {"marketFeePercentage", "uint256"}})},
        {"EIP712Domain", Fields({{"name", "string"},
                                 {"version", "string"},
                                 {"chainId", "uint256"},
                                 {"verifyingContract", "address"}})}};
    const json::object domain{{"name", "MarketGateway"},
                              {"version", "1"},
                              {"chainId", world["chain"].at("id")},
                              {"verifyingContract", ledger.Contract("exchange")}};
    return {{"types", types}, {"domain", domain}, {"primaryType", "Order"}, {"message", message}};
}

// The last byte of a signature is 0 or 1 as wallets write it, and 27 or 28 as contracts read it.
constexpr const char* walletByte = "00";
constexpr const char* contractByte = "1b";

/// Returns 65 bytes, in hexadecimal digits.
std::string MakeSignature(const json::object& document, const char* lastByte) {
    const std::string text = json::serialize(document);
    // A hash takes the place of a real signature. It has the same length, and shows whether `document`
    // changed.
    unsigned char hash[SHA512_DIGEST_LENGTH];
    SHA512(reinterpret_cast<const unsigned char*>(text.data()), text.size(), hash);
    std::string signature = "0x";
    for (const unsigned char byte : hash) signature += fmt::format("{:02x}", byte);
    return signature + lastByte;
}

/// Throws unless the owner has signed exactly this order and may sell the creature.
void CheckOrder(World& world, const json::object& order, const json::value& signature) {
    const json::value& asset = order.at("assets").at(0);
    const std::string maker(order.at("maker").as_string());
    const json::object signedOrder = MakeOrderDocument(world, maker, asset.at("id"), order.at("basePrice"),
                                                       order.at("startedAt").as_int64());
    const json::value& message = signedOrder.at("message");
    const auto fits = [&](const char* member) {
        const json::value& value = order.at(member); // a number, with or without quotes
        const std::string text = value.is_string() ? std::string(value.as_string()) : json::serialize(value);
        return message.at(member) == json::value(text);
    };
    for (const char* member : {"expiredAt", "endedAt", "endedPrice", "nonce"}) {
        if (!fits(member)) throw std::runtime_error(fmt::format("The order has a wrong {}", member));
    }
    const Ledger ledger(world);
    // The wallet's signature ends in `walletByte`, which clients have to convert for the contract.
    if (signature != json::value(MakeSignature(signedOrder, contractByte)))
        throw std::runtime_error("That's not the owner's signature");
    if (ledger.GetAllowance(maker, ledger.Contract("vexo"), ledger.Contract("market")) == 0)
        throw std::runtime_error("The market may not sell for this wallet");
    Creatures::FindOwned(world, std::string(asset.at("id").as_string()), maker); // throws if it's elsewhere
}

/// If the market refuses an order, the error is in the body of a successful response.
json::object Sell(World& world, const json::object& variables) {
    json::object order = variables.at("order").as_object();
    try {
        CheckOrder(world, order, variables.at("signature"));
    } catch (const std::exception& error) {
        return {{"data", nullptr}, {"errors", json::array{json::object{{"message", error.what()}}}}};
    }
    order["signature"] = variables.at("signature");
    const json::value& maker = order.at("maker");
    const json::value& id = order.at("assets").at(0).at("id");
    Orders(world)[id.as_string()] = order;
    world.Keep("market");
    return {{"data", {{"createOrder", {{"id", id}, {"maker", maker}}}}}};
}

} // namespace

json::value Market::GetOrder(World& world, const json::object& creature) {
    const std::string id = std::to_string(creature.at("id").as_int64());
    const json::value* offer = Orders(world).if_contains(id);
    if (!offer) return nullptr;
    json::object order = world["market"].at("anyOrder").as_object();
    order["assets"] =
        json::array{{{"id", id}, {"quantity", "0"}, {"address", Ledger(world).Contract("vexo")}}};
    order["maker"] = Creatures::GetWallet(creature);
    for (const auto& [member, value] : offer->as_object()) order[member] = value;
    const std::string price(order.at("basePrice").as_string());
    order["currentPrice"] = price;
    const double dollars = world["chain"].at("rates").at("weth").at("usd").to_number<double>();
    const double coins = std::stod(price) / 1e18; // the price is in a coin's smallest unit
    order["currentPriceUsd"] = fmt::format("{:.2f}", coins * dollars);
    return order;
}

json::object Market::FindOffer(World& world, const std::string& id) {
    const json::object* creature = Creatures::Find(world, std::stoll(id));
    const json::value order = creature ? GetOrder(world, *creature) : nullptr;
    if (!order.is_object()) throw std::runtime_error("That isn't for sale");
    return order.as_object();
}

void Market::RemoveOrder(World& world, const std::string& id) {
    Orders(world).erase(id);
}

std::string Market::EncodeOrder(World& world, const json::object& order) {
    using CallData::Word;
    const json::value& asset = order.at("assets").at(0);
    const auto text = [](const json::value& value) { return Word(value.as_string()); };
    const auto number = [&](const char* member) {
        return Word(CallData::Number(order.at(member).as_int64()));
    };
    // 0x20 is the offset of the order in bytes, and 0x180 that of the assets: behind the 12 words of the
    // head.
    const std::string head = text(order.at("maker")) + Word("1") + Word("0x180") + number("expiredAt") +
                             Word(Ledger(world).Contract("weth")) + number("startedAt") +
                             text(order.at("basePrice")) + number("endedAt") + text(order.at("endedPrice")) +
                             Word("0") + number("nonce") + Word(CallData::Number(feeBasisPoints));
    const std::string assetCount = Word("1");
    const std::string erc = Word("1");
    return Word("0x20") + head + assetCount + erc + text(asset.at("address")) + text(asset.at("id")) +
           text(asset.at("quantity"));
}

std::string Market::SignOrder(World& world, const std::string& wallet, const std::string& document) {
    const json::object asked = json::parse(document).as_object();
    const json::value& message = asked.at("message");
    const std::int64_t startedAt = std::stoll(std::string(message.at("startedAt").as_string()));
    const json::object expected = MakeOrderDocument(world, wallet, message.at("assets").at(0).at("id"),
                                                    message.at("basePrice"), startedAt);
    for (const auto& [member, value] : expected) {
        if (asked.at(member) != value)
            throw std::runtime_error(
                fmt::format("The document's {} isn't what the market takes", std::string(member)));
    }
    return MakeSignature(expected, walletByte);
}

/// The market, where players sell creatures to each other.
void AddMarket(Routes& routes, World& world) {
    routes.On("POST", "/graphql", [&](const Request& request) {
        const JsonBody body = request.ParseBody();
        const std::string query(body.at("query").as_string());
        if (query.starts_with("mutation")) return Json(Sell(world, body.at("variables").as_object()));
        return Json({{"data", {{"vexos", {{"results", Search(world, query)}}}}}});
    });
}
