#include "Routes.h"
#include "Token.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>

/// What all players share: the season, the guilds and the tournaments.
void AddSeason(Routes& routes, World& world) {
    const auto show = [&](const char* path, const char* member) {
        routes.On("GET", path, [&world, member](const Request& request) {
            Token::Player(request);
            return Json(world["season"].at(member));
        });
    };
    show("/v1/season/config", "season");
    show("/v1/guild-seasons", "guildSeason");
    show("/v1/tournaments", "tournaments");

    routes.On("GET", "/v1/guild/users/*", [&](const Request& request) {
        Token::Player(request);
        return Json(world.Player(request.parts[0]).at("guild"));
    });
    routes.On("GET", "/v1/guilds/*", [&](const Request& request) {
        Token::Player(request);
        const json::value* guild = world["season"].at("guilds").as_object().if_contains(request.parts[0]);
        if (!guild) throw GameError(404, 404002, "No such guild");
        return Json(*guild);
    });
}
