#include "StoreTest.h"
#include "engine/data/Json.h"
#include "store/actions/AccountActions.h"
#include "store/actions/CreatureActions.h"
#include "store/actions/StoreActions.h"
#include "store/actions/TeamActions.h"
#include "store/actions/TrackingActions.h"
#include "store/slices/LoginStateReducer.h"

namespace {

class ActionsTest : public StoreTest {
protected:
    ActionsTest() {
        using namespace EnvironmentConfig;
        MatchMakerPrefix = TeamPrefix = StatePrefix = GraphQLPrefix = "http://a";
        CaptchaFallbackAPI = "http://a?id=[client_id]&r=[result]";
    }
    ~ActionsTest() override { EnvironmentConfig::CaptchaFallbackAPI.clear(); }
};

TEST_F(ActionsTest, EscapeWhatTheyPutIntoAddresses) {
    Finish(StoreActions::RestoreData(LoginStateReducer::Name(), R"({"userId": "me/../you"})"));
    const std::string id(42, 'x');
    const std::pair<ActionPtr, std::string> cases[] = {
        {StoreActions::GetPlayerTeams(50), "/players/me/teams?offset=0&limit=20"},
        {StoreActions::GetPlayerTeams(5), "/players/me/teams?offset=0&limit=5"},
        {StoreActions::DeleteTeam("../1?a"), "/players/me/teams/..%2F1%3Fa"},
        {StoreActions::GetFreeTeams({}, 0, 10), "/web2-teams?limit=10&offset=0"},
        {StoreActions::GetFreeTeams({"a&b", "c"}, 20, 10),
         "/web2-teams?limit=10&offset=20&tags=a%26b&tags=c"},
        {StoreActions::GetGameProfiles({std::string(36, 'x')}), "/players/profile?"},
        {StoreActions::GetGameProfiles({id, "short", id + "#"}),
         "/players/profile?clientIDs=" + id + "&clientIDs=" + id + "%23"},
        {StoreActions::GetVexoGxps({1, 2}), "/gxp/get/get_gxp_by_game?vexo_ids=1&vexo_ids=2"},
        {StoreActions::GetDelegatedVexos(20, 10),
         "/players/me%2F..%2Fyou/delegated-vexos?limit=10&offset=20&checkGuildOwner=true"},
        {StoreActions::SubmitCaptchaFallback("a&r=1", 7), "?id=a%26r%3D1&r=7"},
    };
    for (const auto& [action, address] : cases) EXPECT_EQ(*action->apiUrl, "http://a" + address);
}

TEST_F(ActionsTest, WriteTheirBodies) {
    const auto genes = Json::Parse(StoreActions::GetVexosGenes({"7", R"(8") { owner } #)"})->jsonPayload);
    const std::string members = "{ owner id newGenes hasMysticSuit equipment { attributes } } ";
    EXPECT_EQ(genes["query"].Text(), R"({ vexo0: vexo(vexoId: "7") )" + members +
                                         R"(vexo1: vexo(vexoId: "8\") { owner } #") )" + members + "}");

    const ActionPtr search = StoreActions::GetMyVexos({{"clientID", "me"}, {"limit", 1}}, 20, 10);
    EXPECT_EQ(search->jsonPayload, R"({"clientID":"me","limit":10,"offset":20})");
    EXPECT_EQ(search->Get<int>("offset"), 20);
    EXPECT_EQ(TrackingActions::TrackEvents("a", R"({"x":1})")->jsonPayload,
              R"({"events":[{"type":"a","data":"{\"x\":1}"}]})");
}

} // namespace
