/*
 * Builds the requests for the player's own teams in two layers: TeamsAction sets the common path
 * and chains the saving of the teams slice, and TeamAction adds one team's id to it. The functions
 * on top choose the HTTP method, the query and the body. The two requests for free teams use other
 * paths and bypass these helpers.
 */
#include "store/actions/TeamActions.h"

#include "app/util/JsonUtil.h"
#include "config/EnvironmentConfig.h"
#include "engine/net/Address.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActionType.h"
#include "store/actions/StoreActions.h"
#include "store/slices/TeamsStateReducer.h"

#include <algorithm>

namespace StoreActions {

using Type = StoreActionType;

static ServerAction TeamsAction(Type type, const std::string& subpath) {
    return ServerAction(type, EnvironmentConfig::TeamPrefix + "/players/me/teams" + subpath)
        .Then(Persist<TeamsStateReducer>());
}

static ServerAction TeamAction(Type type, const std::string& teamId) {
    // The id is escaped for the path, so that a slash in it can't change the route, while With
    // gets it unescaped.
    return TeamsAction(type, "/" + Address::EscapePathPart(teamId)).With("teamId", teamId);
}

ActionPtr GetPlayerTeams(int limit) {
    // A limit of 50 is sent as 20, and one of 5 stays 5.
    return TeamsAction(Type::GetPlayerTeams, "?offset=0&limit=" + std::to_string(std::min(limit, 20)));
}

ActionPtr GetTeamDetail(const std::string& teamId) {
    return TeamAction(Type::GetTeamDetail, teamId);
}

static Json ToBody(const SaveTeamPayload& team) {
    return JsonRecord::ToJson(team, {.converters = JsonUtil::EmptyTextsAsNull()});
}

ActionPtr CreateTeam(const SaveTeamPayload& team) {
    return TeamsAction(Type::CreateTeam, "").Post(ToBody(team));
}

ActionPtr UpdateTeam(const std::string& teamId, const SaveTeamPayload& team) {
    return TeamAction(Type::UpdateTeam, teamId).Put(ToBody(team));
}

ActionPtr DeleteTeam(const std::string& teamId) {
    return TeamAction(Type::DeleteTeam, teamId).Delete().PlainSuccessSuffices();
}

ActionPtr GetFreeTeams(const std::vector<std::string>& tags, int offset, int limit) {
    Address::Pairs query{{"limit", std::to_string(limit)}, {"offset", std::to_string(offset)}};
    // A pair is added for each tag, so the key is repeated in the query, as in tags=a&tags=b.
    for (const std::string& tag : tags) query.emplace_back("tags", tag);
    return ServerAction(Type::GetFreeTeams,
                        EnvironmentConfig::MatchMakerPrefix + "/web2-teams?" + Address::Query(query));
}

ActionPtr TakeFreeTeam(int teamID) {
    // Loads the teams again afterwards. This also saves the slice, because GetPlayerTeams is built
    // with TeamsAction.
    return ServerAction(Type::TakeFreeTeam, EnvironmentConfig::TeamPrefix + "/web2-teams/take-team")
        .Put({{"teamID", teamID}})
        .With("teamID", teamID)
        .Then(GetPlayerTeams(20));
}

} // namespace StoreActions
