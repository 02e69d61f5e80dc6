#include "Creatures.h"
#include "Routes.h"
#include "Token.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>

#include <algorithm>

namespace {

/// Teams are kept as players save them; this is how they get them back.
json::object Show(World& world, const std::string& player, const json::value& team) {
    json::array fighters;
    for (const json::value& member : team.at("members").as_array()) {
        const std::int64_t id = member.at("fighterID").as_int64();
        const json::object* creature = Creatures::Find(world, id);
        if (!creature || creature->at("owner") != json::value(player)) {
            Refusal refusal = GameError(400, 400048, "This creature isn't yours");
            refusal.answer.body.back() = ','; // the details name the creature that the client marks
            refusal.answer.body += "\"_errorDetails\":" + std::to_string(id) + "}";
            throw refusal;
        }
        fighters.push_back({{"fighter_id", std::to_string(id)},
                            {"initial_position", member.at("position")},
                            {"exp", creature->at("exp")},
                            {"genes_512", Creatures::Genes(*creature)},
                            {"applied_genes_512", ""},
                            {"gear_type", member.at("gearType")},
                            {"gear_priority", member.at("gearPriority")},
                            {"part_options", member.at("partOptions")},
                            {"isValid", true}});
    }
    if (fighters.size() != 3) throw GameError(400, 400049, "A team has three creatures");
    return {{"id", team.at("id")},     {"owner", player},
            {"name", team.at("name")}, {"artifact", team.at("artifact")},
            {"freeTeam", false},       {"fighters", fighters}};
}

json::array& TeamsOf(World& world, const std::string& player) {
    return world.Player(player).at("teams").as_array();
}

json::value* Find(json::array& teams, const std::string& id) {
    const auto found = std::ranges::find_if(
        teams, [&](const json::value& team) { return team.at("id") == json::value(id); });
    if (found == teams.end()) throw GameError(404, 404003, "No such team");
    return found;
}

std::string FreeId(const json::array& teams) {
    std::int64_t id = 0;
    for (const json::value& team : teams)
        id = std::max<std::int64_t>(id, std::stoll(std::string(team.at("id").as_string())));
    return std::to_string(id + 1);
}

} // namespace

void AddTeams(Routes& routes, World& world) {
    routes.On("GET", "/v1/players/me/teams", [&](const Request& request) {
        const std::string player = Token::Player(request);
        json::array items;
        for (const json::value& team : TeamsOf(world, player)) items.push_back(Show(world, player, team));
        return Json({{"items", items}});
    });
    routes.On("GET", "/v1/players/me/teams/*", [&](const Request& request) {
        const std::string player = Token::Player(request);
        return Json(Show(world, player, *Find(TeamsOf(world, player), request.parts[0])));
    });

    // A wish that can't be shown is refused before it is kept.
    const auto save = [&](const std::string& player, json::object wish, const std::string& id, auto keep) {
        wish["id"] = id;
        const json::object team = Show(world, player, wish);
        keep(std::move(wish));
        world.Keep("players");
        return Json(team);
    };
    routes.On("POST", "/v1/players/me/teams", [&world, save](const Request& request) {
        const std::string player = Token::Player(request);
        json::array& teams = TeamsOf(world, player);
        return save(player, request.Json(), FreeId(teams),
                    [&](json::object team) { teams.push_back(std::move(team)); });
    });
    routes.On("PUT", "/v1/players/me/teams/*", [&world, save](const Request& request) {
        const std::string player = Token::Player(request);
        json::value* old = Find(TeamsOf(world, player), request.parts[0]);
        return save(player, request.Json(), request.parts[0],
                    [&](json::object team) { *old = std::move(team); });
    });
    routes.On("DELETE", "/v1/players/me/teams/*", [&](const Request& request) {
        json::array& teams = TeamsOf(world, Token::Player(request));
        teams.erase(Find(teams, request.parts[0]));
        world.Keep("players");
        return Json({{"success", true}});
    });
}
