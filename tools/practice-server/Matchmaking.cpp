#include "Challenges.h"
#include "Clockwork.h"
#include "Doings.h"
#include "Friends.h"
#include "Lobby.h"
#include "Routes.h"
#include "Token.h"
#include "Topics.h"
#include "Wish.h"
#include "World.h"

namespace {

Answer FriendStates(World& world, const Doings& doings, const std::string& player, const std::string& only) {
    json::array items;
    for (const auto& [id, other] : world["players"]) {
        // Whoever is named may also be a stranger.
        if (only.empty() ? Friends::Are(world, player, id) : id == only) items.push_back(doings.Show(id));
    }
    return Json({{"_items", items}});
}

/// Lets a friend that the computer plays challenge somebody: the first player there is, unless one is named.
void LetChallenge(World& world, Challenges& challenges, json::object wish, double now) {
    const json::value* named = wish.if_contains("player");
    const std::string player(
        (named ? *named : world["accounts"].at("accounts").at(0).at("player")).as_string());
    wish["friendID"] = player;
    for (const auto& [id, other] : world["players"]) {
        if (other.at("isComputer").as_bool() && Friends::Are(world, player, id))
            return challenges.Send(id, wish, now);
    }
    throw GameError(404, 404021, "This player has no friend who could");
}

/// What is refused here is refused for good: after a 403 or 409, clients would ask again for half a minute
/// and let the player wait.
void Add(Routes& routes, const char* method, const std::string& path, Routes::Handler handle) {
    routes.On(method, path, [handle = std::move(handle)](const Request& request) {
        try {
            return handle(request);
        } catch (Refusal& refusal) {
            int& status = refusal.answer.status;
            if (status == 403 || status == 409) status = 400;
            throw;
        }
    });
}

void AddTickets(Routes& routes, World& world, Lobby& lobby) {
    const auto give = [&](const std::string& path, const char* mode) {
        Add(routes, "POST", path, [&, mode](const Request& request) {
            lobby.GiveTicket(Token::Player(request), mode, request.Json());
            return Json({{"connection", world["battles"].at("connection")}});
        });
    };
    const std::string path = "/v1/players/me/matches/";
    for (const char* mode : {"pvp", "pve", "tower", "bracket", "tournaments", "new-arena"})
        give(path + mode + "/tickets", mode);
    give("/v1/user-mini-tournament/tickets", "mini-tournament");
    give("/rpc/matchmaking/sandbox", "sandbox");
    Add(routes, "DELETE", path + "*/tickets", [&](const Request& request) {
        lobby.TakeTicketBack(Token::Player(request));
        return Json({{"success", true}});
    });
}

} // namespace

/// What leads to a battle: tickets, challenges, and what everybody is doing. The battle itself goes over the
/// battle link.
void AddMatchmaking(Routes& routes, World& world, Doings& doings, Lobby& lobby, Challenges& challenges,
                    Clockwork& clockwork) {
    AddTickets(routes, world, lobby);
    routes.On("GET", "/v1/players/me/states", [&](const Request& request) {
        doings.MarkOnline(Token::Player(request));
        return Json(doings.Show(Token::Player(request)));
    });
    routes.On("GET", "/v1/players/me/friends/states", [&](const Request& request) {
        return FriendStates(world, doings, Token::Player(request), request.Query("friendID"));
    });

    const auto challenge = [&](const char* method, const char* path, auto handle) {
        Add(routes, method, path, [&, handle](const Request& request) {
            handle(request);
            clockwork.Turn();
            return Json({{"success", true}});
        });
    };
    challenge("POST", "/v1/players/me/challenge", [&](const Request& request) {
        challenges.Send(Token::Player(request), request.Json(), clockwork.Now());
    });
    challenge("DELETE", "/v1/players/me/challenge",
              [&](const Request& request) { challenges.Withdraw(Token::Player(request)); });
    challenge("POST", "/v1/players/me/challenge/confirm", [&](const Request& request) {
        challenges.Answer(Token::Player(request), request.Json(), clockwork.Now());
    });
    challenge("POST", "/practice/challenge", [&](const Request& request) {
        LetChallenge(world, challenges, request.Json(), clockwork.Now());
    });
}
