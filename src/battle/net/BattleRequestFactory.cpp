/*
 * Builds the JSON of each request through nested helpers: RoundInput adds the round and the input,
 * GameInput the type and the action, and ClientInput the module. Only Authenticate does without
 * them, as it belongs to another module. The enum value isn't part of the JSON; it travels beside
 * it as the message's type. Nothing is sent from here.
 */
#include "battle/net/BattleRequestFactory.h"

using Type = BattleRequestType;

namespace {

using Members = std::vector<Json::Member>;

BattleRequestMessage ClientInput(Type type, const Members& members) {
    Json data{{"module", "client_input"}};
    for (const auto& [key, value] : members) data.Set(key, value);
    return {type, std::move(data)};
}

BattleRequestMessage GameInput(Type type, const char* action, const Members& more = {}) {
    Members members{{"type", "game_input"}, {"action", action}};
    members.insert(members.end(), more.begin(), more.end());
    return ClientInput(type, members);
}

// RoundReady(3), for example, gives the module "client_input", the type "game_input", the action
// "round_input", the round 3 and the input "round_ready".
BattleRequestMessage RoundInput(Type type, int round, const char* input, const Members& more = {}) {
    Members members{{"round", round}, {"input", input}};
    members.insert(members.end(), more.begin(), more.end());
    return GameInput(type, "round_input", members);
}

// No numbers give an empty list, so the member is still sent.
Json ToList(const std::vector<int>& numbers) {
    return Json::List({numbers.begin(), numbers.end()});
}

} // namespace

namespace BattleRequestFactory {

// The result contains the access token, so it must be kept out of logs as well.
BattleRequestMessage Authenticate(const std::string& clientId, const std::string& accessToken) {
    return {Type::authenticate,
            {{"module", "authenticate"}, {"client_id", clientId}, {"access_token", accessToken}}};
}

BattleRequestMessage ClientInput(const std::string& type) {
    // The `::` is needed because this function hides the helper of the same name. The answer's
    // type is matchmaking_dequeue, whichever queue was left.
    return ::ClientInput(Type::matchmaking_dequeue, {{"type", type}});
}
BattleRequestMessage StartGame(const std::string& mode) {
    // "pvp" becomes "start_pvp".
    return ::ClientInput(Type::start_game, {{"type", "start_" + mode}});
}
// The id is that of the player to be watched, not of the own account.
BattleRequestMessage RequestView(const std::string& clientId) {
    return ::ClientInput(Type::live_watch_request,
                         {{"type", "viewing"}, {"action", "request_view"}, {"client_id", clientId}});
}
BattleRequestMessage CancelView() {
    return ::ClientInput(Type::live_watch_cancel, {{"type", "viewing"}, {"action", "cancel_view"}});
}

BattleRequestMessage GetGameInfo() {
    return GameInput(Type::get_game_info, "get_info");
}
BattleRequestMessage GetCurrentRoundLog() {
    return GameInput(Type::get_current_round_log, "get_current_round_log");
}
BattleRequestMessage GetRoundLog(int roundIndex) {
    return GameInput(Type::get_round_log, "get_round_log", {{"round_index", roundIndex}});
}
BattleRequestMessage GetFirstLog() {
    return GameInput(Type::get_first_log, "get_first_log");
}
// If the changes 5 to 7 are known, `from` is 8 to get the rest.
BattleRequestMessage GetLogs(int from) {
    return GameInput(Type::get_logs, "get_logs", {{"from", from}});
}

BattleRequestMessage RoundReady(int round) {
    return RoundInput(Type::round_input_ready, round, "round_ready");
}
BattleRequestMessage CardInput(int round, int packedCardId, int card) {
    // Both ids are plain ints, so the compiler won't notice if they are swapped. The list of
    // additional data is sent empty.
    const Json data{{"card_id", packedCardId}, {"unique_id", card}, {"addition_data", Json::List()}};
    return RoundInput(Type::round_input_card, round, "card_input", {{"card_data", data}});
}
BattleRequestMessage UndoCards(int round, const std::vector<int>& cards) {
    return RoundInput(Type::round_input_undo, round, "undo_cards", {{"card_ids", ToList(cards)}});
}
// Here the round comes last, unlike in the other inputs. Since undoing cards has the same type,
// Is() can't tell the two answers apart; only the request id can.
BattleRequestMessage CastArtifact(int artifactId, int targetFighterId, int round) {
    return RoundInput(Type::round_input_undo, round, "cast_artifact",
                      {{"artifact_id", artifactId}, {"target_fighter_id", targetFighterId}});
}
// Has the same data as UndoCards; the server can tell them apart by the input's name.
BattleRequestMessage Discard(int round, const std::vector<int>& cards) {
    return RoundInput(Type::round_input_discard, round, "discard", {{"card_ids", ToList(cards)}});
}
BattleRequestMessage Surrender() {
    return GameInput(Type::surrender, "surrender");
}
BattleRequestMessage ToNextScene() {
    return GameInput(Type::to_next_scene, "to_next_scene");
}
// The action's name is shorter than the enum value's: the strings are written out here, so
// renaming a value doesn't change what is sent.
BattleRequestMessage SolveCaptcha(int clientResult) {
    return GameInput(Type::solve_in_game_captcha, "solve_captcha", {{"client_result", clientResult}});
}

} // namespace BattleRequestFactory
