/*
 * Registers the HTTP routes that lead players into battles, and answers them by calling the lobby,
 * the challenges and the player states. AddMatchmaking is the entry point; the functions before it
 * do the work of single routes or wrap their handlers. Tickets and challenges go through
 * AddWithFinalErrors, which changes some error codes, while the two state routes are registered
 * directly. The handlers keep references to the objects passed in, so these must outlive the
 * routes.
 */
#include "Challenges.h"
#include "Friends.h"
#include "JsonBody.h"
#include "Lobby.h"
#include "PlayerStates.h"
#include "Routes.h"
#include "Scheduler.h"
#include "Token.h"
#include "Topics.h"
#include "World.h"

namespace {

// With an empty `only`, the result lists all friends of the player. Otherwise it has the one
// player with that id, or no items if nobody has it.
Response FriendStates(World& world, const PlayerStates& playerStates, const std::string& player,
                      const std::string& only) {
    json::array items;
    for (const auto& [id, other] : world["players"]) {
        // The player in `only` doesn't have to be a friend.
        const bool isWanted = only.empty() ? Friends::AreFriends(world, player, id) : id == only;
        if (isWanted) items.push_back(playerStates.Describe(id));
    }
    return Json({{"_items", items}});
}

/// Lets a computer player challenge a friend: the player in `options`, or the first one with an account.
void LetChallenge(World& world, Challenges& challenges, json::object options, double now) {
    const json::value* named = options.if_contains("player");
    // Without a "player", the first account is challenged; `at` throws if there is none.
    const std::string player(
        (named ? *named : world["accounts"].at("accounts").at(0).at("player")).as_string());
    options["friendID"] = player; // who is challenged, by the computer player found below
    for (const auto& [id, other] : world["players"]) {
        // Stops at the first computer player who is a friend, so a single challenge is sent. The
        // error below is reached if the loop finds none.
        if (other.at("isComputer").as_bool() && Friends::AreFriends(world, player, id))
            return challenges.Send(id, options, now);
    }
    throw GameError(404, 404021, "This player has no friend who could");
}

/// Turns the errors 403 and 409 into 400. Clients would repeat a request that fails with 403 or 409 for half
/// a minute, while the player waits.
void AddWithFinalErrors(Routes& routes, const char* method, const std::string& path, Routes::Handler handle) {
    routes.On(method, path, [handle = std::move(handle)](const Request& request) {
        try {
            return handle(request);
        } catch (RequestError& error) {
            // The status is changed inside the caught exception, and `throw;` passes on that same
            // object, so the rest of the response survives. A 409 leaves as 400, while a 404 stays
            // 404.
            int& status = error.response.status;
            if (status == 403 || status == 409) status = 400;
            throw;
        }
    });
}

void AddTickets(Routes& routes, World& world, Lobby& lobby) {
    const auto addTicketRoute = [&](const std::string& path, const char* mode) {
        // `mode` is copied, because this parameter is gone by the time a request arrives.
        AddWithFinalErrors(routes, "POST", path, [&, mode](const Request& request) {
            lobby.GiveTicket(Token::Player(request), mode, request.ParseBody());
            return Json({{"connection", world["battles"].at("connection")}});
        });
    };
    const std::string path = "/v1/players/me/matches/";
    // For "pvp" the path becomes /v1/players/me/matches/pvp/tickets. The two routes after the loop
    // don't fit this pattern.
    for (const char* mode : {"pvp", "pve", "tower", "bracket", "tournaments", "new-arena"})
        addTicketRoute(path + mode + "/tickets", mode);
    addTicketRoute("/v1/user-mini-tournament/tickets", "mini-tournament");
    addTicketRoute("/rpc/matchmaking/sandbox", "sandbox");
    // One route serves the modes of the loop above: the ticket is found by player, and the mode in
    // the path isn't read.
    AddWithFinalErrors(routes, "DELETE", path + "*/tickets", [&](const Request& request) {
        lobby.CancelTicket(Token::Player(request));
        return Json({{"success", true}});
    });
}

} // namespace

/// Everything before a battle: tickets, challenges and the players' states. The battles themselves run over
/// the battle link.
void AddMatchmaking(Routes& routes, World& world, PlayerStates& playerStates, Lobby& lobby,
                    Challenges& challenges, Scheduler& scheduler) {
    AddTickets(routes, world, lobby);
    routes.On("GET", "/v1/players/me/states", [&](const Request& request) {
        // Asking for one's own state also counts as a sign of life. It is marked first, so that
        // the answer already includes it.
        playerStates.MarkOnline(Token::Player(request));
        return Json(playerStates.Describe(Token::Player(request)));
    });
    routes.On("GET", "/v1/players/me/friends/states", [&](const Request& request) {
        return FriendStates(world, playerStates, Token::Player(request), request.Query("friendID"));
    });

    const auto addChallengeRoute = [&](const char* method, const char* path, auto handle) {
        AddWithFinalErrors(routes, method, path, [&, handle](const Request& request) {
            handle(request);
            // Runs jobs that the challenge has made due before the client gets its answer. If
            // `handle` throws, this is skipped.
            scheduler.RunDueJobs();
            return Json({{"success", true}});
        });
    };
    addChallengeRoute("POST", "/v1/players/me/challenge", [&](const Request& request) {
        challenges.Send(Token::Player(request), request.ParseBody(), scheduler.Now());
    });
    addChallengeRoute("DELETE", "/v1/players/me/challenge",
                      [&](const Request& request) { challenges.Withdraw(Token::Player(request)); });
    addChallengeRoute("POST", "/v1/players/me/challenge/confirm", [&](const Request& request) {
        challenges.Answer(Token::Player(request), request.ParseBody(), scheduler.Now());
    });
    // No token is read here: the body names who is challenged, and LetChallenge picks the
    // challenger.
    addChallengeRoute("POST", "/practice/challenge", [&](const Request& request) {
        LetChallenge(world, challenges, request.ParseBody(), scheduler.Now());
    });
}
