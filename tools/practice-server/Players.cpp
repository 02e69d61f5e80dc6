#include "Routes.h"
#include "Token.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>

namespace {

json::object Items(const json::value& items) {
    return {{"items", items}};
}

json::object Page(const json::value& items) {
    const size_t count = items.as_array().size();
    return {{"items", items}, {"pagination", {{"offset", 0}, {"limit", count}, {"hasNext", false}}}};
}

json::object Amounts(const json::value& currencies) {
    json::array items;
    for (const auto& [id, amount] : currencies.as_object()) items.push_back({{"id", id}, {"amount", amount}});
    return {{"items", items}};
}

json::object AsItIs(const json::value& value) {
    return value.as_object();
}

/// What players see of themselves and of one another, by the member that holds it.
constexpr struct {
    const char* path;
    const char* member;
    json::object (*form)(const json::value&);
} shown[] = {
    {"/v1/players/me/stats", "stats", AsItIs},
    {"/v1/players/me/matches/new-arena/session", "coliseum", AsItIs},
    {"/v1/players/*/currencies", "currencies", Amounts},
    {"/v1/players/*/chests", "chests", Items},
    {"/v1/players/*/tournaments", "tournaments", AsItIs},
    {"/v1/players/*/delegated-vexos", "delegated", Page},
    {"/v1/user-artifacts", "artifacts", Items},
    {"/v1/user-gears", "gears", Page},
};

/// The profiles asked for by client id or by a wallet's address.
Answer Profiles(World& world, const Request& request) {
    json::array items;
    for (const auto& [id, player] : world["players"]) {
        const json::object& profile = player.at("profile").as_object();
        bool wanted = false;
        for (const auto& [name, value] : request.query) {
            const bool named = name == "clientIDs" && id == value;
            const bool owned = profile.at("primaryAddress") == json::value(value) ||
                               profile.at("secondaryAddress") == json::value(value);
            wanted |= named || (name == "address" && (id == value || owned));
        }
        if (wanted) items.push_back(profile);
    }
    return Json(Items(items));
}

Answer ChangeProfile(World& world, const Request& request) {
    json::object& profile = world.Player(Token::Player(request)).at("profile").as_object();
    const json::object body = request.Json();
    if (body.at("name").as_string().empty()) throw GameError(400, 400100, "A player needs a name");
    for (const char* member :
         {"name", "favouriteVexo", "banner", "bannerType", "usingReferral", "selectedAchievement"}) {
        profile[member] = body.at(member);
    }
    world.Keep("players");
    return Json(profile);
}

} // namespace

void AddPlayers(Routes& routes, World& world) {
    // The paths that name a player are public; without a name it is the one signed in.
    for (const auto& entry : shown) {
        routes.On("GET", entry.path, [&world, entry](const Request& request) {
            const std::string player = request.parts.empty() ? Token::Player(request) : request.parts[0];
            return Json(entry.form(world.Player(player).at(entry.member)));
        });
    }

    routes.On("GET", "/v1/players/profile", [&](const Request& request) {
        Token::Player(request);
        return Profiles(world, request);
    });
    routes.On("POST", "/v1/profile", [&](const Request& request) { return ChangeProfile(world, request); });

    routes.On("POST", "/v1/profile/upgrade-to-web3", [&](const Request& request) {
        world.Player(Token::Player(request)).at("stats").at("isWeb2Mode") = false;
        world.Keep("players");
        return Json({{"success", true}});
    });
    routes.On("POST", "/v1/user-quests/check-in", [&](const Request& request) {
        Token::Player(request);
        return Json({{"success", true}});
    });
}
