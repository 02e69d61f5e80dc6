#include "BattleTexts.h"
#include "Clockwork.h"
#include "History.h"
#include "Lobby.h"
#include "Page.h"
#include "Routes.h"
#include "Token.h"
#include "Topics.h"
#include "Wish.h"
#include "World.h"

#include <boost/json.hpp>

/// What stays of battles, and what is forced in them.
void AddBattles(Routes& routes, World& world, Lobby& lobby, Clockwork& clockwork) {
    routes.On("GET", "/v1/users/me/battle-histories", [&](const Request& request) {
        return Json(Page(History::List(world, Token::Player(request)), request));
    });
    routes.On("GET", "/v1/users/me/tower-battle-histories", [&](const Request& request) {
        return Json(Page(History::List(world, Token::Player(request), true), request));
    });
    routes.On("GET", "/content/battle-logs/*", [&](const Request& request) {
        return Answer{.body = History::Replay(world, request.parts[0]), .type = "application/octet-stream"};
    });

    routes.On("POST", "/practice/battle", [&](const Request& request) {
        lobby.Find(request.Query("player")).Force(request.Json());
        clockwork.Turn();
        return Json({{"success", true}});
    });
    routes.On("POST", "/practice/duel", [&](const Request& request) {
        Match& duel = lobby.StartDuel(clockwork.Now());
        const Wish wish = request.Json();
        const json::value* atOnce = wish.if_contains("atOnce");
        if (atOnce && atOnce->as_bool()) duel.PlayToTheEnd();
        clockwork.Turn();
        const BattleRecord& record = duel.Record();
        return Json({{"uuid", record.uuid}, {"players", {record.sides[0].player, record.sides[1].player}}});
    });
    routes.On("GET", "/practice/battle", [&](const Request& request) {
        return Json(BattleTexts::View(lobby.Find(request.Query("player")).Record()));
    });
}
