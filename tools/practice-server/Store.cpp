/*
 * Sells articles in two steps. A client first places an order, which is kept under a random id in
 * the "wallets" document, with its price and expiry fixed. To complete it, `FindOrder` checks that
 * it is still open, and then `Deliver` marks it as paid and gives the gems. Uses of special offers
 * are counted per article in the same document, and the remaining quantity is worked out from that
 * count on each reading.
 */
#include "Store.h"

#include "Diary.h"
#include "PlayerRoutes.h"
#include "Purse.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <ctime>
#include <random>

namespace {

/// Returns the articles. Past purchases are subtracted from the `quantityLeft` of special offers.
json::array ShowArticles(World& world) {
    // A copy, so that the subtraction below doesn't change the economy document, which would
    // subtract the same purchases again on the next call.
    json::array articles = world["economy"].at("store").as_array();
    for (json::value& article : articles) {
        json::value& offer = article.at("offer");
        if (offer.is_null()) continue;
        const std::int64_t used = Diary::Get(world["wallets"].at("offersUsed").as_object(),
                                             article.at("item").at("sku").as_string());
        // An offer of 5 with 2 used shows 3. With 7 used it shows 0, not a negative number.
        offer.at("quantityLeft") = std::max<std::int64_t>(offer.at("quantityLeft").as_int64() - used, 0);
    }
    return articles;
}

// Returns a copy, since the array it searches is gone after the call.
json::value FindArticle(World& world, const json::value& sku) {
    for (const json::value& article : ShowArticles(world)) {
        if (article.at("item").at("sku") == sku) return article;
    }
    throw GameError(404, 404261, "That's sold out.");
}

json::object& Orders(World& world) {
    return world["wallets"].at("orders").as_object();
}

std::string MakeId() {
    std::random_device random;
    std::string id = "0x";
    // Eight numbers of 32 bits give 64 digits after the "0x". The padding keeps the length
    // constant when a number starts with zeros.
    for (int i = 0; i < 8; i++) id += fmt::format("{:08x}", random());
    return id;
}

/// Returns how much a purchase brings, with the bonus while the offer lasts.
std::int64_t CountGoods(const json::value& article) {
    const std::int64_t quantity = article.at("item").at("quantity").as_int64();
    const json::value& offer = article.at("offer");
    if (offer.is_null() || offer.at("quantityLeft").as_int64() == 0) return quantity;
    // With a bonus of 0.2, 100 becomes 120. Halves go to the even number in the default rounding
    // mode, so 10 with 0.25 gives 12.
    return std::llrint(static_cast<double>(quantity) * (1 + offer.at("bonus").to_number<double>()));
}

} // namespace

// Returns the inner order that the client got, not the record around it, and changes nothing. The
// expiry is stored as text, so it is parsed here; an order is still valid in the very second it
// names.
const json::object& Store::FindOrder(World& world, const std::string& id) {
    const json::value* order = Orders(world).if_contains(id);
    if (!order) throw std::runtime_error("Nobody ordered that");
    if (order->at("isPaid").as_bool()) throw std::runtime_error("That's paid already");
    const json::object& wanted = order->at("order").as_object();
    if (std::stoll(std::string(wanted.at("expired_at_unix").as_string())) < std::time(nullptr))
        throw std::runtime_error("The order is too old");
    return wanted;
}

// Doesn't check whether the order is paid or too old, so `FindOrder` must come first. A second
// call would give the goods again.
void Store::Deliver(World& world, const std::string& id) {
    json::object& order = Orders(world).at(id).as_object();
    order["isPaid"] = true;
    // The article must be read before the use is counted. Otherwise the buyer of an offer's last
    // piece would find `quantityLeft` at 0 and lose the bonus.
    const json::value article = FindArticle(world, order.at("sku"));
    Diary::Add(world["wallets"].at("offersUsed").as_object(), order.at("sku").as_string(), 1);
    json::object& recipient = world.Player(order.at("recipient").as_string());
    Purse::Give(recipient, "gem", CountGoods(article));
}

void AddStore(Routes& routes, World& world) {
    const PlayerRoutes playerRoutes(routes, world, {"wallets"});
    playerRoutes.OnGet("/v1/user-store/items", [&](const PlayerCall&) {
        return Json({{"items", ShowArticles(world)}});
    });
    playerRoutes.OnChange("POST", "/v1/user-store/orders", [&](const PlayerCall& call) {
        // Only the first item of the request is ordered.
        const json::value& sku = call.body.at("items").at(0).at("sku");
        const json::value& recipient = call.body.at("recipient");
        world.Player(recipient.as_string()); // throws if there is no such player
        const double price = FindArticle(world, sku).at("item").at("price").to_number<double>();
        json::object order = world["economy"].at("order").as_object();
        constexpr double unitsPerCoin = 1e6; // as its "decimals" say
        // A price of 4.99 becomes "4990000". Rounding is needed because the product of doubles may
        // lie just below the whole number.
        order["total_price"].as_object()["amount"] = std::to_string(std::llround(price * unitsPerCoin));
        const std::string id = MakeId();
        order["code_bytes"] = id;
        constexpr std::time_t validSeconds = 900;
        order["expired_at_unix"] = std::to_string(std::time(nullptr) + validSeconds);
        order["nonce"] = static_cast<std::int64_t>(std::random_device()() % 1000);
        // `Deliver` reads the article and the recipient from this record. The recipient comes from
        // the request and may be someone other than the caller.
        Orders(world)[id] = {{"order", order}, {"sku", sku}, {"recipient", recipient}, {"isPaid", false}};
        return Json(order);
    });
}
