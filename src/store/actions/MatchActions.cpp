/*
 * Builds the requests for battle tickets, challenges, player states and battle histories. Queue
 * functions that take a team start with TeamBody, which looks up the team's artifact in the store,
 * then add the fields of their mode and pass the body to PostAction. Teams and artifacts are read
 * when the action is created, so build it shortly before it is used. InsertLocalBatteInfo is the
 * exception: it sends nothing and just passes a finished battle to the store.
 */
#include "store/actions/MatchActions.h"

#include "config/EnvironmentConfig.h"
#include "engine/net/Address.h"
#include "models/battle/BattleGameInfo.h"
#include "models/creatures/TeamData.h"
#include "models/economy/ArtifactsData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActionType.h"
#include "store/actions/StoreActions.h"
#include "store/slices/BattleHistoryReducer.h"

#include <fmt/format.h>

namespace StoreActions {

using namespace EnvironmentConfig;
using Type = StoreActionType;

/// The team's artifact, which is used in the battle. Null if it has none, or if none is left.
static Json GetUsableArtifact(int teamID) {
    const auto state = GameServerAPI::Store();
    // Teams are looked up by their id as text. An id without a team, such as the -1 that
    // ConfirmChallenge uses for declining, ends in null below.
    const auto team = state->GetTeams()->GetTeamState(std::to_string(teamID));
    if (!team || team->artifact.empty()) return nullptr;
    const auto owned = state->GetArtifacts();
    // A null pointer has two possible reasons: the player doesn't own the artifact, or the list
    // hasn't been loaded. `updatedAt` tells them apart. An amount of 2 sends the id and 0 sends
    // null. A missing entry sends null after loading, but the id before it.
    const ArtifactItem* artifact = owned->Get(team->artifact);
    // If the artifacts haven't been loaded, the server checks whether any is left.
    const bool isUsable = artifact ? artifact->amount > 0 : !owned->updatedAt.IsSet();
    return isUsable ? Json(team->artifact) : Json(nullptr);
}

// The key `artifactID` is present even without an artifact, with null as its value.
static Json TeamBody(int teamID) {
    return {{"teamID", teamID}, {"artifactID", GetUsableArtifact(teamID)}};
}

static ActionPtr PostAction(Type type, const char* path, const Json& body) {
    return ServerAction(type, MatchMakerPrefix + path).Post(body);
}

// Tells the server that there is no value, instead of sending an empty text as if it were one.
static Json TextOrNull(const std::string& text) {
    return text.empty() ? Json(nullptr) : Json(text);
}

// With the default arguments, the body has null as `captchaToken` and false as `isTriggerCaptcha`.
// Both keys are sent in any case.
ActionPtr QueuePvE(int teamID, int stageID, const std::string& captchaToken, bool isTriggerCaptcha) {
    Json body = TeamBody(teamID);
    body.Set("stageID", stageID);
    body.Set("captchaToken", TextOrNull(captchaToken));
    body.Set("isTriggerCaptcha", isTriggerCaptcha);
    return PostAction(Type::QueuePvE, "/players/me/matches/pve/tickets", body);
}

ActionPtr QueuePvP(int teamID, const std::string& captchaToken, bool isTriggerCaptcha) {
    Json body = TeamBody(teamID);
    body.Set("captchaToken", TextOrNull(captchaToken));
    body.Set("isTriggerCaptcha", isTriggerCaptcha);
    return PostAction(Type::QueuePvP, "/players/me/matches/pvp/tickets", body);
}

// The type is fixed, so this function queues for one kind of tournament. Brackets and mini
// tournaments have their own functions and addresses.
ActionPtr TournamentQueue(int teamID, int tournamentID) {
    Json body = TeamBody(teamID);
    body.Set("tournamentID", tournamentID);
    body.Set("tournamentType", "user_created_tournament");
    return PostAction(Type::TournamentQueue, "/players/me/matches/tournaments/tickets", body);
}

ActionPtr QueueTower(int teamID, const std::string& towerID, int floorIndex, double difficulty) {
    Json body = TeamBody(teamID);
    body.Set("towerID", towerID);
    body.Set("floorIndex", floorIndex);
    body.Set("difficulty", difficulty);
    return PostAction(Type::QueueTower, "/players/me/matches/tower/tickets", body);
}

// No team is passed, so the body is an empty object and no artifact is looked up.
ActionPtr ColiseumQueue() {
    return PostAction(Type::ColiseumQueue, "/players/me/matches/new-arena/tickets", Json::Object());
}

ActionPtr MiniTournamentQueue(int teamID) {
    return PostAction(Type::MiniTournamentQueue, "/user-mini-tournament/tickets", TeamBody(teamID));
}

ActionPtr QueueBracket(int teamID, int bracketID, int matchID, const std::string& opponentID) {
    Json body = TeamBody(teamID);
    body.Set("bracketID", bracketID);
    body.Set("matchID", matchID);
    body.Set("opponentID", opponentID);
    return PostAction(Type::QueueBracket, "/players/me/matches/bracket/tickets", body);
}

// Bypasses PostAction because no prefix may be added to the complete address. The text is parsed
// when the action is created, not when it is sent.
ActionPtr SandboxQueue(const std::string& url, const std::string& json) {
    return ServerAction(Type::SandboxQueue, url).Post(Json::Parse(json));
}

// The mode is a part of the path: "pve" gives /players/me/matches/pve/tickets, the address to
// which QueuePvE posts its ticket.
ActionPtr DeleteTicketAssignment(const std::string& mode) {
    return ServerAction(Type::DeleteTicketAssignment,
                        MatchMakerPrefix + Address::Fill("/players/me/matches/{}/tickets", {mode}))
        .Delete();
}

ActionPtr CreateChallenge(int teamID, const std::string& friendID, int artifactLevel,
                          bool evolutionPartEnabled) {
    Json body = TeamBody(teamID);
    body.Set("artifactLevel", artifactLevel);
    body.Set("evolutionPartEnabled", evolutionPartEnabled);
    body.Set("friendID", friendID);
    return PostAction(Type::CreateChallenge, "/players/me/challenge", body);
}

// Needs no id, as the address stands for the player's own challenge, the same one that
// CreateChallenge posts to.
ActionPtr CancelChallenge() {
    return ServerAction(Type::CancelChallenge, MatchMakerPrefix + "/players/me/challenge").Delete();
}

// Declining replaces the team by -1, so that no artifact is sent for a battle that won't take
// place. The body still has the same keys in both cases.
ActionPtr ConfirmChallenge(bool isAccept, int teamID) {
    Json body = TeamBody(isAccept ? teamID : -1);
    body.Set("isAccept", isAccept);
    return PostAction(Type::ConfirmChallenge, "/players/me/challenge/confirm", body);
}

// Uses StatePrefix, while the states of friends below are requested under MatchMakerPrefix.
ActionPtr MyStates() {
    return ServerAction(Type::MyStates, StatePrefix + "/players/me/states");
}

// The same address as in FriendsStates, narrowed to one friend by `friendID`.
ActionPtr FriendStates(const std::string& friendID) {
    const std::string query = Address::Query({{"limit", "10"}, {"offset", "0"}, {"friendID", friendID}});
    return ServerAction(Type::FriendStates, MatchMakerPrefix + "/players/me/friends/states?" + query);
}

ActionPtr FriendsStates() {
    return ServerAction(Type::FriendsStates,
                        MatchMakerPrefix + "/players/me/friends/states?limit=100&offset=0");
}

// "battle-histories" with offset 20 and limit 10 becomes
// "/users/me/battle-histories?limit=10&offset=20". MayBeMissing applies to both histories.
static ServerAction HistoryAction(Type type, const char* list, int offset, int limit) {
    const std::string path = fmt::format("/users/me/{}?limit={}&offset={}", list, limit, offset);
    return ServerAction(type, MatchMakerPrefix + path).MayBeMissing();
}

// Followed by a Persist step for BattleHistoryReducer, as is InsertLocalBatteInfo, so loaded and
// locally added battles are stored the same way. The tower history has no such step.
ActionPtr GetPvPBattlesHistory(int offset, int limit) {
    return HistoryAction(Type::GetPvPBattlesHistory, "battle-histories", offset, limit)
        .Then(Persist<BattleHistoryReducer>());
}

ActionPtr GetTowerBattlesHistory(int offset, int limit) {
    return HistoryAction(Type::GetTowerBattlesHistory, "tower-battle-histories", offset, limit);
}

// Creates a plain StoreAction instead of a ServerAction, so the follow-up is set through `next`
// and not with Then. The reducers get the battle and its result from the parameters.
ActionPtr InsertLocalBatteInfo(const BattleGameInfo& battleGameInfo, int result) {
    const StoreAction::Parameters parameters{{"battleGameInfo", battleGameInfo}, {"result", result}};
    const auto action = std::make_shared<StoreAction>(Type::InsertLocalBatteInfo, parameters);
    action->next = Persist<BattleHistoryReducer>();
    return action;
}

// The complete path is formatted at once because it starts with StatsPrefix, which PostAction and
// HistoryAction don't use.
ActionPtr GetMorvaleBestScoreByWorld(int worldId) {
    return ServerAction(Type::GetMorvaleBestScoreByWorld,
                        fmt::format("{}/players/me/worlds/{}/best-scores", StatsPrefix, worldId));
}

} // namespace StoreActions
