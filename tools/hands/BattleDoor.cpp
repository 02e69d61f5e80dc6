/*
 * Brings the client into a battle by waiting until matchmaking is idle and then asking for the
 * kind wanted. Matches against the computer and stages are requested directly. A replay or a
 * battle to watch first needs a duel, which the practice server starts on request and describes in
 * JSON. The steps are coroutines that wait over many frames, so the client is looked up anew after
 * a wait and not kept.
 */
#include "BattleDoor.h"

#include "app/Main.h"
#include "app/kit/Locator.h"
#include "battle/replay/BattleReplayController.h"
#include "config/Services.h"
#include "engine/data/Json.h"
#include "engine/net/WebRequest.h"
#include "models/battle/IPlayerStateClient.h"
#include "ui/loading/BaseLoadingView.h"

namespace {

enum class Duel { Live, Finished };

/// Starts a battle between two players whom the server controls. Returns their ids and the battle's `uuid`.
Task<Json> StartDuel(Duel kind) {
    // Shared, because the condition of the wait below holds the request as well while the
    // coroutine is suspended.
    const auto request = std::make_shared<WebRequest>("POST", Services::GetServer() + "/practice/duel");
    request->body = Json{{"atOnce", kind == Duel::Finished}}.ToText();
    request->Send();
    const Wait answer = Until([request] { return request->IsDone(); });
    co_await answer;
    if (!request->HasSucceeded()) throw std::runtime_error("can't start a duel: " + request->Answer().error);
    co_return Json::Parse(request->Answer().Text());
}

/// Returns the matchmaking client if it is idle, so that a battle can start; otherwise null.
IPlayerStateClient* FindIdleMatchmaking() {
    auto* client = Locator<IPlayerStateClient>::Instance();
    return client && client->GetStateType() == MatchMakingStateType::Idle ? client : nullptr;
}

} // namespace

Task<> BattleDoor::Open(std::string kind) {
    // The kind is looked at only after this wait, so an unknown one throws once matchmaking is
    // idle and not before.
    const Wait idle = Until([] { return FindIdleMatchmaking(); });
    co_await idle;
    if (kind == "pvp" || kind == "pve") {
        const auto mode = kind == "pvp" ? MMRequest::MatchMode::PvP : MMRequest::MatchMode::PvE;
        FindIdleMatchmaking()->RequesteMatch({.matchMode = mode, .teamID = 1, .stageID = 1});
    } else if (kind == "replay") {
        const Task<Json> starting = StartDuel(Duel::Finished);
        const Json duel = co_await starting;
        BattleReplayController::RequestReplay(duel["uuid"].Text());
    } else if (kind == "watch") {
        const Task<Json> starting = StartDuel(Duel::Live);
        const Json duel = co_await starting;
        const std::string player = duel["players"][0].Text();
        // Starting the duel took a while, so the client may no longer be idle. The state is then
        // not asked for, and the wait below goes on until the client is idle and knows of the
        // battle.
        if (auto* client = FindIdleMatchmaking())
            client->CheckClientState(player); // asks for the state, since only friends' states are known
        // The id is captured by value, as the condition is called again in later frames.
        const Wait fighting = Until([player] {
            const auto* client = FindIdleMatchmaking();
            return client && client->IsPlayerInPvPBattle(player);
        });
        co_await fighting;
        FindIdleMatchmaking()->RequestWatchFriendPvP(player);
    } else {
        throw std::runtime_error("unknown kind of battle: " + kind);
    }
}

bool BattleDoor::IsBattleVisible() {
    return Main::IsInCardBattle() && !Main::Instance()->GetComponentInChildren<BaseLoadingView>(true);
}
