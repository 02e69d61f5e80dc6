/*
 * Turns calls about tournaments, towers, the coliseum and the season into actions that describe
 * one server request each. Nothing is sent here: a function returns a finished action, and the
 * request starts when that is dispatched. ModeAction puts the matchmaking server's prefix before a
 * path, and SessionAction builds on it for the player's coliseum session. Bracket_GetTournament
 * goes to another service and so starts from ServerAction directly. Values the reducers need later
 * travel as With parameters, and Then names the state to save afterwards.
 */
#include "store/actions/ModeActions.h"

#include "config/EnvironmentConfig.h"
#include "config/Services.h"
#include "engine/data/JsonRecord.h"
#include "engine/net/Address.h"
#include "models/modes/TournamentsData.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActionType.h"
#include "store/actions/StoreActions.h"
#include "store/slices/BracketReducer.h"
#include "store/slices/ColiseumStateReducer.h"
#include "store/slices/PassStateReducer.h"
#include "store/slices/SeasonReducer.h"
#include "store/slices/TiersConfigReducer.h"

#include <fmt/format.h>

namespace StoreActions {

using Type = StoreActionType;

// Returns the builder by value, so that callers can go on chaining before it converts to an
// ActionPtr. The path is appended as it is: it must start with a slash, and text from outside must
// already be escaped.
static ServerAction ModeAction(Type type, const std::string& path) {
    return ServerAction(type, EnvironmentConfig::MatchMakerPrefix + path);
}

ActionPtr Tour_GetList() {
    return ModeAction(Type::Tour_GetList, "/tournaments");
}

ActionPtr Tour_GetListByPlayer() {
    return ModeAction(Type::Tour_GetListByPlayer,
                      Address::Fill("/players/{}/tournaments", {ServerAction::MyId()}));
}

ActionPtr Tour_GetDetail(int id) {
    return ModeAction(Type::Tour_GetDetail, fmt::format("/user-created-tournaments/{}", id));
}

ActionPtr Tour_Create(const Tournament& tournament, std::int64_t registrationDuration,
                      std::int64_t battleDuration) {
    // CurrencyAmount has a floating-point amount, but the server expects an integer.
    const auto writeWholeAmount = [](const void* value) {
        // The cast is valid because the converter below is registered for CurrencyAmount alone.
        const auto& sum = *static_cast<const CurrencyAmount*>(value);
        return Json{{"id", sum.id}, {"amount", sum.AmountInt()}};
    };
    // Handed to ToJson by address with a count of 1, so it must stay alive until that call
    // returns.
    const JsonRecord::Converter wholeAmounts{.type = TypeOf<CurrencyAmount>(), .write = writeWholeAmount};
    Json body = JsonRecord::ToJson(tournament, {.enumNames = true, .converters = {&wholeAmounts, 1}});
    // Leaves out an empty owner or guild instead of sending an empty string. A tournament without
    // a guild thus has no guildId key in its body.
    for (const char* key : {"owner", "guildId"}) {
        if (body[key].Text().empty()) body.Remove(key);
    }
    body.Set("password", tournament.password);
    // The durations come from the arguments, not from the tournament, so they are added after the
    // conversion.
    body.Set("registrationDuration", registrationDuration);
    body.Set("battleDuration", battleDuration);
    return ModeAction(Type::Tour_Create, "/user-created-tournaments").Post(body);
}

// The id goes out twice: as tournamentID in the body for the server, and as the parameter "id" for
// the reducers.
ActionPtr Tour_Register(int id, const std::string& password) {
    return ModeAction(Type::Tour_Register, "/players/me/tournament-registrations")
        .Post({{"tournamentID", id}, {"tournamentType", "user_created_tournament"}, {"password", password}})
        .With("id", id);
}

ActionPtr Tour_Cancel(int id) {
    return ModeAction(Type::Tour_Cancel, fmt::format("/user-created-tournaments/{}/cancel", id)).Put();
}

ActionPtr Tour_KickMember(int id, const std::string& address, bool ban) {
    // Fill escapes the address, which comes as text. The ban flag is appended afterwards.
    const std::string path =
        Address::Fill("/user-created-tournaments/{}/members/{}?ban=", {std::to_string(id), address});
    // The flag is written with a capital, unlike the lowercase true or false that fmt gives in
    // GetTowers. Kicking from tournament 7 with a ban gives a path ending in "?ban=True".
    return ModeAction(Type::Tour_KickMember, path + (ban ? "True" : "False"))
        .Delete()
        .With("id", id)
        .With("address", address);
}

ActionPtr GetMiniTournament() {
    return ModeAction(Type::GetMiniTournament, "/user-mini-tournament").MayBeMissing();
}

// Both arguments fall back separately, so a caller can give its own id and still use the
// configured key. The game token is left out, since this service has its own Authorization header.
// isPublic tells the reducers which key was used: it's true with the configured key and false with
// the caller's.
ActionPtr Bracket_GetTournament(const std::string& tournamentId, const std::string& authorization) {
    const std::string id = tournamentId.empty() ? Services::Get("bracketTournament") : tournamentId;
    return ServerAction(Type::Bracket_GetTournament,
                        Services::Get("bracketPrefix") + Address::Fill("/v2.1/tournaments/{}.json", {id}))
        .WithoutToken()
        .Header("Accept", "application/json")
        .Header("Content-Type", "application/vnd.api+json")
        .Header("Authorization-Type", "v1")
        .Header("Authorization", authorization.empty() ? Services::Get("bracketApiKey") : authorization)
        .With("isPublic", authorization.empty())
        .Then(Persist<BracketReducer>());
}

ActionPtr GetTowers(bool isWeb2) {
    // fmt writes a bool as true or false, so this gives "?isWeb2=true" for ordinary accounts.
    return ModeAction(Type::GetTowers, fmt::format("/towers?isWeb2={}", isWeb2)).WithoutToken();
}

ActionPtr GetTowerDetail(const std::string& towerID) {
    return ModeAction(Type::GetTowerDetail, Address::Fill("/towers/{}", {towerID}))
        .WithoutToken()
        .With("towerID", towerID);
}

// Repeats the key towerID once for each id: two ids give two towerID pairs after temp. This needs
// a list of pairs, as a map would keep only one of them.
ActionPtr GetUserTowers(const std::vector<std::string>& towerIDs) {
    Address::Pairs query{{"temp", "0"}};
    for (const std::string& id : towerIDs) query.emplace_back("towerID", id);
    return ModeAction(Type::GetUserTowers, "/user-towers?" + Address::Query(query))
        .With("towerIDs", towerIDs)
        .MayBeMissing();
}

// The session's address is shared, so the subpath and the HTTP method tell the requests apart.
// Saving the coliseum state is already chained here; callers needn't add it.
static ServerAction SessionAction(Type type, const char* subpath = "") {
    return ModeAction(type, std::string("/players/me/matches/new-arena/session") + subpath)
        .Then(Persist<ColiseumStateReducer>());
}

// Without a call to Post this stays a GET, which reads the session that ColiseumCreateSession
// makes at the same address.
ActionPtr ColiseumCheck() {
    return SessionAction(Type::ColiseumCheck);
}

ActionPtr ColiseumCreateSession(int teamID, const std::string& mode) {
    return SessionAction(Type::ColiseumCreateSession).Post({{"teamID", teamID}, {"mode", mode}});
}

// The server takes a list of objects, not a map, so each entry becomes one object with partType
// and option.
ActionPtr ColiseumSolveCursed(const OrderedMap<std::string, std::string>& selectedParts) {
    Json parts = Json::List();
    for (const auto& [type, option] : selectedParts) parts.Add(Json{{"partType", type}, {"option", option}});
    return SessionAction(Type::ColiseumSolveCursed, "/select-parts").Post({{"selectedParts", parts}});
}

// A list keeps the ids as numbers, which they couldn't be as keys of a JSON object. The entry 12 →
// 3 becomes {"fighterID": 12, "position": 3}.
ActionPtr ColiseumUpdateTeamPosition(const OrderedMap<int, int>& positions) {
    Json members = Json::List();
    for (const auto& [id, position] : positions) members.Add(Json{{"fighterID", id}, {"position", position}});
    return SessionAction(Type::ColiseumUpdateTeamPosition, "/update-team").Post({{"members", members}});
}

ActionPtr ColiseumExtraRewardCheck() {
    // Fill replaces the single placeholder with the player's id. The tags are fixed, and repeat
    // one key for several values.
    const char* path = "/players/{}/arena-session-reward?tags=mystic&tags=origin&tags=japan&tags=xmas";
    return ModeAction(Type::ColiseumExtraRewardCheck, Address::Fill(path, {ServerAction::MyId()}))
        .WithoutToken();
}

ActionPtr GetSeason() {
    return ModeAction(Type::GetSeason, "/season/config").Then(Persist<SeasonReducer>());
}

ActionPtr GetTiersConfig() {
    return ModeAction(Type::GetTiersConfig, "/season/rankings").Then(Persist<TiersConfigReducer>());
}

ActionPtr GetUserHighestTier() {
    // Saves the pass state, not the tiers that GetTiersConfig saves.
    return ModeAction(Type::GetUserHighestTier,
                      Address::Fill("/season/user-highest-scores/{}", {ServerAction::MyId()}))
        .MayBeMissing()
        .Then(Persist<PassStateReducer>());
}

ActionPtr GetLeaderboardV2(int offset, int limit) {
    const Address::Pairs query{{"clientID", ServerAction::MyId()},
                               {"offset", std::to_string(offset)},
                               {"limit", std::to_string(limit)}};
    return ModeAction(Type::GetLeaderboardV2, "/season/leaderboard?" + Address::Query(query)).WithoutToken();
}

// Asks the same address as GetLeaderboardV2, but for chosen players instead of a page: clientIDs
// is repeated for each id. An empty list still makes a request, just without any clientIDs.
ActionPtr GetUserTiers(const std::vector<std::string>& clientIds) {
    Address::Pairs query;
    for (const std::string& id : clientIds) query.emplace_back("clientIDs", id);
    return ModeAction(Type::GetUserTiers, "/season/leaderboard?" + Address::Query(query)).WithoutToken();
}

} // namespace StoreActions
