#include "store/actions/CreatureActions.h"

#include "config/EnvironmentConfig.h"
#include "engine/net/Address.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActionType.h"
#include "store/actions/StoreActions.h"
#include "store/slices/DelegatedVexosReducer.h"
#include "store/slices/GenesStateReducer.h"
#include "store/slices/MyVexosReducer.h"
#include "store/slices/VexoGxpStateReducer.h"

#include <fmt/format.h>

namespace StoreActions {

using namespace EnvironmentConfig;
using Type = StoreActionType;

static ServerAction VexoSearchAction(Json filter, int offset, int limit) {
    filter.Set("offset", offset);
    filter.Set("limit", limit);
    return ServerAction(Type::GetMyVexos, MatchMakerPrefix + "/vexos")
        .WithoutToken()
        .Post(filter)
        .With("offset", offset)
        .With("limit", limit);
}

ActionPtr GetMyVexos(Json filter, int offset, int limit) {
    return VexoSearchAction(std::move(filter), offset, limit).Then(Persist<MyVexosReducer>());
}

ActionPtr FindMyVexos(Json filter, int offset, int limit) {
    return VexoSearchAction(std::move(filter), offset, limit).With("isSearch", true);
}

ActionPtr GetDelegatedVexos(int offset, int limit) {
    const std::string& me = GameServerAPI::Store()->GetLoginData()->userId;
    return ServerAction(Type::GetDelegatedVexos,
                        fmt::format("{}/players/{}/delegated-vexos?limit={}&offset={}&checkGuildOwner=true",
                                    MatchMakerPrefix, Address::EscapePathPart(me), limit, offset))
        .With("offset", offset)
        .With("limit", limit)
        .With("clientID", me)
        .Then(Persist<DelegatedVexosReducer>());
}

ActionPtr GetVexoGxps(const std::vector<int>& ids) {
    Address::Pairs query;
    for (const int id : ids) query.emplace_back("vexo_ids", std::to_string(id));
    return ServerAction(Type::GetVexoGxps,
                        MatchMakerPrefix + "/gxp/get/get_gxp_by_game?" + Address::Query(query))
        .WithoutToken()
        .Then(Persist<VexoGxpStateReducer>());
}

/// Selects one creature in a GraphQL query. Strings are escaped as in JSON.
static std::string VexoSelection(const std::string& id, const char* members) {
    return fmt::format("vexo(vexoId: {}) {{ {} }}", Json(id).ToText(), members);
}

static ServerAction QueryAction(Type type, const std::string& selection) {
    return ServerAction(type, GraphQLPrefix).WithoutToken().Post({{"query", "{ " + selection + "}"}});
}

ActionPtr GetVexosGenes(const std::vector<std::string>& ids) {
    std::string selection;
    for (std::size_t i = 0; i < ids.size(); ++i) {
        selection +=
            fmt::format("vexo{}: {} ", i,
                        VexoSelection(ids[i], "owner id newGenes hasMysticSuit equipment { attributes }"));
    }
    return QueryAction(Type::GetVexosGenes, selection).Then(Persist<GenesStateReducer>());
}

ActionPtr GetGraphQLVexo(const std::string& id) {
    return QueryAction(Type::GetGraphQLVexo, VexoSelection(id, R"(
        ownerProfile { name }
        owner newGenes id name breedCount class hasMysticSuit
        equipment { attributes }
        gxpInfo { level xp xpToLevelUp shouldAscend }
        delegationState { delegatedAt delegatee }
        order {
            assets { id quantity address }
            maker signature expiredAt startedAt endedAt nonce basePrice currentPrice currentPriceUsd endedPrice
        }
    )"));
}

} // namespace StoreActions
