#include "Market.h"

#include "Creatures.h"
#include "Routes.h"
#include "Topics.h"
#include "Wish.h"
#include "World.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>

namespace {

json::object& Orders(World& world) {
    return world["market"].at("orders").as_object();
}

/// A number that follows a word in a query.
std::size_t ReadNumber(std::string_view query, std::string_view word) {
    std::size_t number = 0;
    const std::size_t at = std::min(query.find(word), query.size() - word.size()) + word.size();
    std::from_chars(query.data() + at, query.data() + query.size(), number);
    return number;
}

/// What is for sale, the cheapest first. Of the criteria only the classes count.
json::array Search(World& world, const std::string& query) {
    std::vector<std::pair<std::int64_t, json::object>> found;
    for (const json::value& one : world["creatures"].at("creatures").as_array()) {
        const json::value order = Market::GetOrder(world, one.as_object());
        std::string className(one.at("class").as_string());
        className[0] = static_cast<char>(std::toupper(className[0]));
        const bool isWanted =
            query.find("classes") == std::string::npos || query.find(className) != std::string::npos;
        if (!order.is_object() || !isWanted) continue;
        found.emplace_back(std::stoll(std::string(order.at("currentPrice").as_string())),
                           Creatures::Describe(world, one.as_object()));
    }
    std::ranges::stable_sort(found, {}, [](const auto& offer) { return offer.first; });
    json::array results;
    const std::size_t from = ReadNumber(query, "from: "), size = ReadNumber(query, "size: ");
    for (std::size_t i = from; i < std::min(found.size(), from + size); i++)
        results.push_back(found[i].second);
    return results;
}

json::object Sell(World& world, const json::object& variables) {
    json::object order = variables.at("order").as_object();
    order["signature"] = variables.at("signature");
    const json::value &maker = order.at("maker"), &id = order.at("assets").at(0).at("id");
    Orders(world)[id.as_string()] = order;
    world.Keep("market");
    return {{"id", id}, {"maker", maker}};
}

} // namespace

json::value Market::GetOrder(World& world, const json::object& creature) {
    const std::string id = std::to_string(creature.at("id").as_int64());
    const json::value* offer = Orders(world).if_contains(id);
    if (!offer) return nullptr;
    json::object order = world["market"].at("anyOrder").as_object();
    order["assets"] = {{{"id", id}, {"quantity", "1"}, {"address", world["market"].at("contract")}}};
    order["maker"] = creature.at("owner");
    for (const auto& [member, value] : offer->as_object()) order[member] = value;
    const std::string price(order.at("basePrice").as_string());
    order["currentPrice"] = order["endedPrice"] = price;
    order["currentPriceUsd"] =
        fmt::format("{:.2f}", std::stod(price) / 1e18 *
                                  world["chain"].at("rates").at("weth").at("usd").to_number<double>());
    return order;
}

/// Where players sell creatures to one another.
void AddMarket(Routes& routes, World& world) {
    routes.On("POST", "/graphql", [&](const Request& request) {
        const Wish wish = request.Json();
        const std::string query(wish.at("query").as_string());
        if (query.starts_with("mutation"))
            return Json({{"data", {{"createOrder", Sell(world, wish.at("variables").as_object())}}}});
        return Json({{"data", {{"vexos", {{"results", Search(world, query)}}}}}});
    });
}
