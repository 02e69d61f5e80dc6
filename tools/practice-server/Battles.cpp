#include "BattleTexts.h"
#include "Friends.h"
#include "Lobby.h"
#include "Page.h"
#include "Routes.h"
#include "Token.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>

#include <ranges>

namespace {

/// What a player did, the latest first.
json::array History(const Lobby& lobby, const std::string& player) {
    json::array battles;
    for (const auto& match : lobby.Matches() | std::views::reverse) {
        const BattleRecord& battle = match->Record();
        if (match->IsOver() && !battle.stage && match->HasPlayer(player))
            battles.push_back(BattleTexts::Summary(battle));
    }
    return battles;
}

Answer FriendStates(World& world, const Lobby& lobby, const std::string& player, const std::string& only) {
    json::array items;
    for (const auto& [id, other] : world["players"]) {
        if (Friends::Are(world, player, id) && (only.empty() || id == only))
            items.push_back(lobby.GetState(id));
    }
    return Json({{"_items", items}});
}

Match& Latest(const Lobby& lobby) {
    if (lobby.Matches().empty()) throw GameError(404, 404007, "There was no battle yet");
    return *lobby.Matches().back();
}

} // namespace

/// What leads to a battle, and what stays of it. The battle itself goes over the battle link.
void AddBattles(Routes& routes, World& world, Lobby& lobby) {
    const std::string tickets = "/v1/players/me/matches/*/tickets";
    routes.On("POST", tickets, [&](const Request& request) {
        const json::object wish = request.Json();
        const std::string& mode = request.parts[0];
        if (mode != "pvp" && mode != "pve") throw GameError(404, 404009, "There are no such battles yet");
        std::optional<int> stage;
        if (mode == "pve") stage = wish.at("stageID").to_number<int>();
        lobby.GiveTicket(Token::Player(request), wish, stage);
        return Json({{"connection", world["battles"].at("connection")}});
    });
    routes.On("DELETE", tickets, [&](const Request& request) {
        lobby.TakeTicketBack(Token::Player(request));
        return Json({{"success", true}});
    });
    routes.On("GET", "/v1/players/me/states", [&](const Request& request) {
        lobby.MarkOnline(Token::Player(request));
        return Json(lobby.GetState(Token::Player(request)));
    });
    routes.On("GET", "/v1/players/me/friends/states", [&](const Request& request) {
        return FriendStates(world, lobby, Token::Player(request), request.Query("friendID"));
    });
    routes.On("GET", "/v1/users/me/battle-histories", [&](const Request& request) {
        return Json(Page(History(lobby, Token::Player(request)), request));
    });
    routes.On("GET", "/content/battle-logs/*", [&](const Request& request) {
        for (const auto& match : lobby.Matches()) {
            if (match->Record().uuid != request.parts[0] || !match->IsOver()) continue;
            return Answer{.body = match->Record().log.Replay(), .type = "application/octet-stream"};
        }
        throw GameError(404, 404008, "No such battle");
    });

    routes.On("POST", "/practice/battle", [&](const Request& request) {
        Latest(lobby).Force(request.Json());
        return Json({{"success", true}});
    });
    routes.On("GET", "/practice/battle",
              [&](const Request&) { return Json(BattleTexts::View(Latest(lobby).Record())); });
}
