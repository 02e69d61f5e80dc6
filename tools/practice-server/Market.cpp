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

/// The words of a list in a query: "classes: [Plant, Bug]".
std::vector<std::string> ReadList(std::string_view query, std::string_view name) {
    std::vector<std::string> words;
    const std::size_t at = query.find(name), begin = query.find('[', at);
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

/// The market calls parts by their names, "horn-thistle"; all others call them by their cards,
/// "plant-horn-02".
json::array FindAbilities(World& world, const std::vector<std::string>& parts) {
    json::array abilities;
    for (const auto& [kind, types] : world["parts"]) {
        for (const auto& [type, names] : types.as_object()) {
            int number = 0;
            for (const json::value& name : names.as_array()) {
                number += 2;
                if (std::ranges::count(parts, fmt::format("{}-{}", std::string_view(type),
                                                          std::string_view(name.as_string()))))
                    abilities.push_back(json::value(
                        fmt::format("{}-{}-{:02}", std::string_view(kind), std::string_view(type), number)));
            }
        }
    }
    return abilities;
}

/// What is for sale, the cheapest first.
json::array Search(World& world, const std::string& query) {
    const json::object wish{{"classes", json::value_from(ReadList(query, "classes:"))},
                            {"parts", {{"all", FindAbilities(world, ReadList(query, "parts:"))}}}};
    std::vector<std::pair<std::int64_t, json::object>> found;
    for (const json::value& one : world["creatures"].at("creatures").as_array()) {
        const json::value order = Market::GetOrder(world, one.as_object());
        if (!order.is_object() || !Creatures::Fits(one.as_object(), wish)) continue;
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
