/*
 * Registers the HTTP routes for past battles and for controlling running ones. The history routes
 * take the player from the request's token and return one page of a list, while the practice
 * routes act on matches in the lobby. Commands that change a match run the scheduler's due jobs
 * before they answer, so the reply follows the work that was already due.
 */
#include "BattleJson.h"
#include "History.h"
#include "JsonBody.h"
#include "Lobby.h"
#include "Page.h"
#include "Routes.h"
#include "Scheduler.h"
#include "Token.h"
#include "Topics.h"
#include "World.h"
#include "battle/BattleRecord.h"
#include "battle/Hex.h"

#include <boost/json.hpp>

/// Returns the replay that demonstrates a combo of cards. The computer plays it at the first request. It is
/// saved apart from the history, which keeps only the latest battles, because pages may always link to it.
static std::string FindExample(World& world, Lobby& lobby, const Scheduler& scheduler,
                               const std::string& name) {
    json::object& history = world["history"];
    if (!history.contains("examples")) history["examples"] = json::object();
    json::object& examples = history["examples"].as_object();
    // The name serves purely as a key: the first request for a new one plays a duel, and later
    // requests get the same replay from the world's data.
    if (!examples.contains(name)) {
        Match& duel = lobby.StartDuel(scheduler.Now());
        duel.PlayToTheEnd();
        // A replay is binary, which a JSON string can't hold reliably, so it is stored as hex
        // digits and decoded on the way out.
        examples[name] = Hex::Encode(duel.Record().log.Replay());
    }
    return Hex::Decode(examples[name].as_string());
}

/// Histories and replays of battles, and the commands that control them.
void AddBattles(Routes& routes, World& world, Lobby& lobby, Scheduler& scheduler) {
    routes.On("GET", "/v1/users/me/battle-histories", [&](const Request& request) {
        return Json(Page(History::ListPvP(world, Token::Player(request)), request));
    });
    routes.On("GET", "/v1/users/me/tower-battle-histories", [&](const Request& request) {
        return Json(Page(History::ListTowers(world, Token::Player(request)), request));
    });
    routes.On("GET", "/content/battle-logs/*", [&](const Request& request) {
        const std::string& name = request.pathParameters[0];
        // The prefix decides the source: "combo-" leads to the saved examples, and any other name
        // is looked up in the history.
        return Response{.body = name.starts_with("combo-") ? FindExample(world, lobby, scheduler, name)
                                                           : History::Replay(world, name),
                        .type = "application/octet-stream"};
    });

    routes.On("POST", "/practice/battle", [&](const Request& request) {
        lobby.Find(request.Query("player")).Force(request.ParseBody());
        scheduler.RunDueJobs();
        return Json({{"success", true}});
    });
    routes.On("POST", "/practice/duel", [&](const Request& request) {
        Match& duel = lobby.StartDuel(scheduler.Now());
        const JsonBody body = request.ParseBody();
        // The field is optional. Without it, or with false, the duel isn't played to its end here
        // and the answer describes a match that may still be running.
        const json::value* atOnce = body.if_contains("atOnce");
        if (atOnce && atOnce->as_bool()) duel.PlayToTheEnd();
        scheduler.RunDueJobs();
        const BattleRecord& record = duel.Record();
        return Json({{"uuid", record.uuid}, {"players", {record.sides[0].player, record.sides[1].player}}});
    });
    routes.On("GET", "/practice/battle", [&](const Request& request) {
        return Json(BattleJson::FullState(lobby.Find(request.Query("player")).Record()));
    });
}
