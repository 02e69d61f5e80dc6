/*
 * Builds actions and checks the address, JSON body, headers and parameters they would be sent
 * with; the tested actions are not sent. Several factories read the store while they build an
 * action, for instance the player's id, guild, teams or artifacts. The tests therefore restore the
 * needed slice first and finish that action before they create the one to check. Unsuitable market
 * criteria are refused with an exception at that point, before there is an action.
 */
#include "StoreTest.h"
#include "engine/data/Json.h"
#include "models/economy/MarketOrder.h"
#include "models/modes/TournamentsData.h"
#include "store/actions/AccountActions.h"
#include "store/actions/CreatureActions.h"
#include "store/actions/FriendActions.h"
#include "store/actions/GatewayConfig.h"
#include "store/actions/GuildActions.h"
#include "store/actions/MatchActions.h"
#include "store/actions/ModeActions.h"
#include "store/actions/StoreActions.h"
#include "store/actions/TeamActions.h"
#include "store/actions/TrackingActions.h"
#include "store/slices/AllUserGuildReducer.h"
#include "store/slices/ArtifactsStateReducer.h"
#include "store/slices/LoginStateReducer.h"
#include "store/slices/TeamsStateReducer.h"

namespace {

class ActionsTest : public StoreTest {
protected:
    ActionsTest() {
        using namespace EnvironmentConfig;
        // All four prefixes are the same, so the expected values need just the part after the
        // prefix, and the tests don't tell which prefix an action uses.
        MatchMakerPrefix = TeamPrefix = StatePrefix = GraphQLPrefix = "http://a";
        CaptchaFallbackAPI = "http://a?id=[client_id]&r=[result]";
    }
    ~ActionsTest() override { EnvironmentConfig::CaptchaFallbackAPI.clear(); }
};

TEST_F(ActionsTest, EscapeValuesInAddresses) {
    // The slashes in this id must arrive as %2F, or the id would change the path it is part of.
    Finish(StoreActions::RestoreData(LoginStateReducer::Name(), R"({"userId": "me/../you"})"));
    // GetGameProfiles keeps ids of 42 and 43 characters here and drops those of 5 and 36, even if
    // the list ends up empty.
    const std::string id(42, 'x');
    // Limits are adjusted as well: 50 teams are cut to 20. Going back from message 10 leaves 9
    // earlier ones, so a chat request for 30 asks for 9. From message 1 nothing would be left, and
    // the limit stays 30 rather than becoming 0. Lists repeat their parameter for each entry.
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
        {StoreActions::UnblockFriend("../a"), "/players/me/friends/unblock/..%2Fa"},
        {StoreActions::Guild_Search("tea & cake", 20, 10),
         "/guilds/search?limit=10&offset=20&name=tea%20%26%20cake"},
        {StoreActions::Guild_GetAllDonations({"a", "b&"}),
         "/players/donate-currency-status?clientIDs=a&clientIDs=b%26"},
        {StoreActions::GuildChat_ListMessage("prev", 30, 10),
         "/guild/chat?direction=prev&limit=9&lastIndex=10"},
        {StoreActions::GuildChat_ListMessage("prev", 30, 1),
         "/guild/chat?direction=prev&limit=30&lastIndex=1"},
        {StoreActions::GuildChat_ListMessage("next", 30, 10),
         "/guild/chat?direction=next&limit=30&lastIndex=10"},
        {StoreActions::GetUserTowers({}), "/user-towers?temp=0"},
        {StoreActions::GetUserTowers({"a", "b"}), "/user-towers?temp=0&towerID=a&towerID=b"},
        {StoreActions::GetTowers(false), "/towers?isWeb2=false"},
        {StoreActions::Tour_KickMember(5, "a/b", true), "/user-created-tournaments/5/members/a%2Fb?ban=True"},
        {StoreActions::GetLeaderboardV2(0, 100),
         "/season/leaderboard?clientID=me%2F..%2Fyou&offset=0&limit=100"},
    };
    for (const auto& [action, address] : cases) EXPECT_EQ(*action->apiUrl, "http://a" + address);
}

TEST_F(ActionsTest, IncludeThePlayersGuild) {
    // Builds a new action per call, because the address is fixed when the action is created.
    const auto address = [] { return *StoreActions::Guild_Leaderboard(0, 40)->apiUrl; };
    EXPECT_EQ(address(), "http://a/guild-seasons/leaderboard?limit=40&offset=0");
    Finish(StoreActions::RestoreData(AllUserGuildReducer::Name(), R"({"map": {"": {"id": "g&1"}}})"));
    EXPECT_EQ(address(), "http://a/guild-seasons/leaderboard?limit=40&offset=0&guildID=g%261");
    // The parameter holds the raw id; just the address has it escaped as g%261.
    EXPECT_EQ(StoreActions::Guild_Leave()->Get<std::string>("guildID"), "g&1");
}

TEST_F(ActionsTest, SendTournamentAndGuildSettings) {
    Tournament cup;
    cup.name = "Cup";
    cup.type = TourType::Private;
    cup.password = "secret";
    cup.totalReward.amount = 1000.6;
    const Json made = Json::Parse(StoreActions::Tour_Create(cup, 900, 86'400)->jsonPayload);
    EXPECT_EQ(made["password"].Text(), "secret");
    EXPECT_EQ(made["type"].Text(), "private");
    EXPECT_EQ(made["creationFee"].ToText(), R"({"id":"gold","amount":1001})");
    EXPECT_EQ(made["battleDuration"].Integer(), 86'400);
    EXPECT_TRUE(made["guildId"].IsAbsent());
    // Tour_Create must add the password itself, since the general conversion of a tournament
    // leaves it out.
    EXPECT_TRUE(JsonRecord::ToJson(cup)["password"].IsAbsent()) << "it would be saved to a file";

    GuildSettings guild{.name = "Tea", .avatar = "teapot"};
    EXPECT_EQ(StoreActions::Guild_Update(guild)->jsonPayload,
              R"({"name":"Tea","description":"","passwordRequired":false,"avatar":"teapot"})");
    guild.avatar = "own/teapot.png";
    guild.password = "secret";
    const Json changed = Json::Parse(StoreActions::Guild_Update(guild)->jsonPayload);
    EXPECT_TRUE(changed["avatar"].IsAbsent());
    EXPECT_EQ(changed["password"].Text(), "secret");
    // An empty redeem code is sent as null, whereas an empty password for joining is omitted
    // altogether.
    EXPECT_TRUE(Json::Parse(StoreActions::Guild_Create(guild, "")->jsonPayload)["redeemCode"].IsNull());
    EXPECT_EQ(Json::Parse(StoreActions::Guild_Create(guild, "CODE")->jsonPayload)["redeemCode"], "CODE");
    EXPECT_EQ(StoreActions::Guild_Join("g1", "")->jsonPayload, "{}");
    EXPECT_EQ(StoreActions::Guild_Join("g1", "secret")->jsonPayload, R"({"password":"secret"})");
    EXPECT_EQ(StoreActions::Bracket_GetTournament("cup", "key")->headers.At("Authorization"), "key");
}

TEST_F(ActionsTest, WriteRequestBodies) {
    // The second id contains a quote, braces and a comment sign. Its quote has to be escaped, or
    // the id would end early and the rest would become part of the query. Each id gets an alias,
    // vexo0 and vexo1, because GraphQL doesn't allow one name for the same field with different
    // arguments.
    const auto genes = Json::Parse(StoreActions::GetVexosGenes({"7", R"(8") { owner } #)"})->jsonPayload);
    const std::string members = "{ owner id newGenes hasMysticSuit equipment { attributes } } ";
    EXPECT_EQ(genes["query"].Text(), R"({ vexo0: vexo(vexoId: "7") )" + members +
                                         R"(vexo1: vexo(vexoId: "8\") { owner } #") )" + members + "}");

    // The arguments win over the criteria: limit 1 becomes 10.
    const ActionPtr search = StoreActions::GetMyVexos({{"clientID", "me"}, {"limit", 1}}, 20, 10);
    EXPECT_EQ(search->jsonPayload, R"({"clientID":"me","limit":10,"offset":20})");
    EXPECT_EQ(search->Get<int>("offset"), 20);
    EXPECT_EQ(StoreActions::Guild_Donate("a", "zlt_ex", 10)->jsonPayload,
              R"({"receiver":"a","currency":"zlt","amount":10})");
    EXPECT_EQ(StoreActions::ColiseumSolveCursed({{"horn", "beast-horn-02"}})->jsonPayload,
              R"({"selectedParts":[{"partType":"horn","option":"beast-horn-02"}]})");
    EXPECT_EQ(TrackingActions::Checkin("a.b.c")->jsonPayload, R"({"token":"a.b.c"})");
    EXPECT_EQ(TrackingActions::Checkin("")->jsonPayload, R"({"token":null})");
    EXPECT_EQ(TrackingActions::TrackEvents("a", R"({"x":1})")->jsonPayload,
              R"({"events":[{"type":"a","data":"{\"x\":1}"}]})");
}

/// Until the artifacts are loaded, the server checks whether any is left.
TEST_F(ActionsTest, IncludeTheTeamsArtifactIfAnyAreLeft) {
    Finish(StoreActions::RestoreData(
        TeamsStateReducer::Name(),
        R"({"entries": {"1": {"id": "1", "artifact": "plant", "fighters": [{"fighter_id": "7"}]}}})"));
    const auto taken = [](int team) {
        return Json::Parse(StoreActions::QueuePvP(team, "", false)->jsonPayload)["artifactID"].ToText();
    };
    // The artifacts aren't loaded yet, so team 1 sends its own unchecked. Team 2 isn't in the
    // store and has none.
    EXPECT_EQ(taken(1), R"("plant")");
    EXPECT_EQ(taken(2), "null");
    // Once the artifacts are loaded, an amount of 0 and a missing entry both mean that none is
    // sent.
    const std::pair<const char*, const char*> cases[] = {{R"([{"id": "plant", "amount": 1}])", R"("plant")"},
                                                         {R"([{"id": "plant", "amount": 0}])", "null"},
                                                         {"[]", "null"}};
    for (const auto& [owned, wanted] : cases) {
        Finish(StoreActions::RestoreData(
            ArtifactsStateReducer::Name(),
            fmt::format(R"({{"items": {}, "updatedAt": "2027-01-01T00:00:00Z"}})", owned)));
        EXPECT_EQ(taken(1), wanted) << owned;
    }
}

TEST_F(ActionsTest, RejectInjectionsInMarketCriteria) {
    // The quote, bracket and comment sign are inside a string, so these criteria are complete and
    // have to reach the query unchanged.
    const char* whole = R"({name: "a \") #", classes: [Beast, Bug]})";
    const Json search = Json::Parse(GatewayConfig::QueryMarketplace(whole, 0, 20)->jsonPayload);
    EXPECT_NE(search["query"].Text().find(std::string("from: 0, size: 20, criteria: ") + whole + ") {"),
              std::string::npos);
    // These are unbalanced, closed in the wrong order or continue after the closing brace. The
    // last has seven quotes before its first closing brace: paired up singly, they would leave a
    // string open that hides the following field, whereas in GraphQL the triple quotes have
    // already ended it.
    for (const char* broken :
         {"{", "}", "{classes: [Beast}]", R"({name: "a})", "{}) { id } me(a: {}", "{} # all", "{}, owner: 1",
          "{} owner: 1", R"({name: """ " """}) { id } me(a: {name: """ " """})"})
        EXPECT_THROW(GatewayConfig::QueryMarketplace(broken, 0, 20), std::invalid_argument) << broken;
    EXPECT_THROW(MarketOrder().EncodeOrderData(), std::invalid_argument);
}

} // namespace
