/*
 * Runs a player's requests against a practice server and checks the slices they leave: stats,
 * profiles, creatures and captcha checks, also when another player signs in. `Finish` sends an
 * action and waits for it, after which `State()` shows the result. `server.Command` changes the
 * server beforehand: "config" sets its data, "faults" makes a request fail or holds it, and
 * "release" lets held ones go. The tests begin with Mila signed in, and `SignIn` changes to Otto.
 */
#include "PracticeStoreTest.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/core/Clock.h"
#include "engine/data/Json.h"
#include "models/GameProfilesData.h"
#include "models/LoginData.h"
#include "models/PlayerStatData.h"
#include "models/TrackingTokenData.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/ItemListState.h"
#include "models/creatures/MyVexosData.h"
#include "models/creatures/VexoGxpListData.h"
#include "store/actions/AccountActions.h"
#include "store/actions/CreatureActions.h"
#include "store/actions/RewardActions.h"
#include "store/actions/StoreActions.h"
#include "store/actions/TeamActions.h"
#include "store/actions/TrackingActions.h"
#include "store/config/AccountMode.h"
#include "store/slices/GameProfilesReducer.h"
#include "store/slices/PlayerStatReducer.h"

namespace {

using PlayerSlicesTest = PracticeStoreTest;

TEST_F(PlayerSlicesTest, UpdatesStatsAndTheirAge) {
    // Before the first answer the slice has default values and counts as outdated, so that it gets
    // loaded.
    EXPECT_EQ(State().GetPlayerStat()->ranking.tier, "bronze-3");
    EXPECT_TRUE(State().GetPlayerStat()->IsOutdated());

    // This changes only the server. The mode in the store must stay the same until the stats are
    // fetched.
    server.Command("config", R"({"players": {")" + mila + R"(": {"stats": {"isWeb2Mode": true}}}})");
    EXPECT_TRUE(AccountMode::IsWeb3Mode());
    Finish(StoreActions::GetPlayerStats());
    const auto stats = State().GetPlayerStat();
    EXPECT_EQ(stats->ranking.tier, "silver-2");
    EXPECT_EQ(stats->reputation, 800);
    EXPECT_FALSE(stats->IsOutdated());
    EXPECT_TRUE(AccountMode::IsWeb2Mode());

    Finish(StoreActions::Upgrade2Web3());
    EXPECT_TRUE(AccountMode::IsWeb3Mode());
    EXPECT_EQ(State().GetPlayerStat()->reputation, 800);
    EXPECT_TRUE(stats->isWeb2Mode); // the old slice stays as it was

    // After a failed request the same slice must remain, so the player keeps the last known stats.
    server.Command("faults", R"({"path": "/stats", "do": "status", "status": 500})");
    const auto before = State().GetPlayerStat();
    EXPECT_TRUE(Finish(StoreActions::GetPlayerStats())->error);
    EXPECT_EQ(State().GetPlayerStat(), before);
}

TEST_F(PlayerSlicesTest, MergesProfiles) {
    // "short" isn't a full address and yields no profile, so together with Otto's there are two
    // entries below.
    Finish(StoreActions::GetGameProfiles({mila, "short"}));
    EXPECT_EQ(State().GetMyProfile()->name, "Mila Marrow");
    // The tags are nested on purpose: taking out `<i>` joins the rest to `<color=red>`, which has
    // to go as well. One pass over the name wouldn't be enough to reach "Otto Quill".
    server.Command("config", R"({"players": {")" + otto +
                                 R"(": {"profile": {"name": "<b>Otto</b> <col<i>or=red>Quill"}}}})");
    Finish(StoreActions::GetGameProfileByAddress(otto));

    const auto profiles = State().GetGameProfiles();
    EXPECT_EQ(profiles->entries.Count(), 2);
    // Addresses are found regardless of letter case, even with "0X" in front. An empty address
    // finds nothing.
    EXPECT_EQ(profiles->Get("0x0000000000000000000000000000000000000B22")->name, "Otto Quill");
    EXPECT_EQ(profiles->FindByActiveAddress("0X000000000000000000000000000000000000A110"),
              State().GetMyProfile());
    EXPECT_FALSE(profiles->Get(""));
    EXPECT_FALSE(profiles->FindByActiveAddress(""));
}

TEST_F(PlayerSlicesTest, UpdatesThePlayersProfile) {
    // Changes need the player's profile, which isn't loaded yet.
    EXPECT_THROW(StoreActions::RemoveCreatorCode(), std::logic_error);
    Finish(StoreActions::GetGameProfiles({mila}));
    Object listener;
    std::vector<std::string> names;
    SignalHub::Bind<ProfileNameChanged>(&listener,
                                        [&](const ProfileNameChanged& one) { names.push_back(one.name); });

    const auto mine = [] { return State().GetMyProfile(); };
    // The path is split up: the folder gives the banner type and the file name without its
    // extension the guild's id. The second update sets only the favourite and must leave the
    // banner alone.
    Finish(StoreActions::UpdateMyGameProfile({.banner = "guild-avatars/teapot.png"}));
    Finish(StoreActions::UpdateMyGameProfile({.favouriteVexo = 102}));
    EXPECT_EQ(mine()->favouriteVexo, 102);
    EXPECT_EQ(mine()->bannerType, BannerType::guild);
    EXPECT_EQ(mine()->banner, "plant");
    EXPECT_EQ(mine()->guild.id, "teapot");
    EXPECT_FALSE(mine()->referredAt.IsSet());
    // Neither update changed the name, so no signal may have been sent.
    EXPECT_TRUE(names.empty());

    // The choice starts as a copy of the current profile, so whatever isn't changed here is sent
    // as it was. The reset favourite must arrive as "none" and not as "unchanged", which is
    // checked at the end.
    ProfileChoice choice = *mine();
    choice.name = "Mila M.";
    choice.SetBanner("custom");
    choice.usingReferral = "OTTO";
    choice.favouriteVexo.reset();
    Finish(StoreActions::UpdateGameProfile(choice));
    // Three updates have been made, but only the last one changed the name.
    EXPECT_EQ(names, std::vector<std::string>{"Mila M."});
    EXPECT_EQ(mine()->bannerType, BannerType::user);
    EXPECT_TRUE(mine()->referredAt.IsSet());

    const Json lastSeason{
        {"lastChangedUsingReferral", "2020-01-01T00:00:00Z"}}; // so that it can change again
    server.Command("config", Json{{"players", {{mila, {{"profile", lastSeason}}}}}}.ToText());
    Finish(StoreActions::RemoveCreatorCode());
    EXPECT_FALSE(mine()->referredAt.IsSet());
    Finish(StoreActions::GetGameProfiles({mila})); // to check that the server has the same
    EXPECT_EQ(mine()->name, "Mila M.");
    EXPECT_EQ(mine()->banner, "beast");
    EXPECT_EQ(mine()->usingReferral, "");
    EXPECT_EQ(mine()->favouriteVexo, std::nullopt);
}

TEST_F(PlayerSlicesTest, MergesPagesOfCreatures) {
    const Json filter{{"clientID", mila}, {"classes", Json::List()}};
    // The second page is read twice. Its creatures replace those with the same id, so the list has
    // 10 entries and not 15.
    for (const int offset : {0, 5, 5}) Finish(StoreActions::GetMyVexos(filter, offset, 5));
    ASSERT_EQ(State().GetMyVexos()->items.size(), 10);
    EXPECT_EQ(State().GetMyVexos()->items.back().id, 110);
    EXPECT_EQ(State().GetMyVexos()->FindById(102)->ownerAddress, mila);
    EXPECT_FALSE(State().GetMyVexos()->FindById(201));

    Finish(StoreActions::GetVexosGenes({"201", "999", "202"}));
    Finish(StoreActions::GetGraphQLVexo("203"));
    const auto genes = State().GetGenes();
    // The genes of the 10 creatures in the list are counted too, plus 201, 202 and 203. The server
    // knows no creature 999, so it adds nothing.
    EXPECT_EQ(genes->vexos.Count(), 13);
    EXPECT_EQ(genes->GetVexoGenes(102), State().GetMyVexos()->FindById(102)->genes512);
    // Equipment comes with the request for genes but not with the pages of the list, so 102 has
    // genes and no equipment.
    EXPECT_TRUE(genes->GetVexoEquipments("202"));
    EXPECT_FALSE(genes->GetVexoEquipments("102"));

    Finish(StoreActions::GetMyVexos(filter, 0, 2)); // the first page replaces the list
    EXPECT_EQ(State().GetMyVexos()->items.size(), 2);
    // The genes are kept by id and don't shrink with the list.
    EXPECT_EQ(State().GetGenes()->vexos.Count(), 13);

    Finish(StoreActions::GetVexoGxps({101, 102}));
    Finish(StoreActions::GetVexoGxps({103}));
    // Unlike a first page, a later request for other ids adds to the entries: 2 + 1 = 3.
    EXPECT_EQ(State().GetVexoGxps()->entries.Count(), 3);
    EXPECT_EQ(State().GetVexoGxps()->GetByVexoId(101)->level, 7);
}

TEST_F(PlayerSlicesTest, MergesPagesOfLentCreatures) {
    // Replaces all creatures lent to Mila on the server, so that the list can change between two
    // pages.
    const auto lend = [&](const char* creatures) {
        server.Command("config", R"({"players": {")" + mila + R"(": {"delegated": )" + creatures + "}}}");
    };
    const auto ids = [] {
        std::vector<int> ids;
        for (const DelegatedVexo& one : State().GetDelegatedVexos()->items) ids.push_back(one.id);
        return ids;
    };
    EXPECT_TRUE(State().GetDelegatedVexos()->IsOutdated());
    lend(R"([{"id": 1}, {"id": 2}, {"id": 3}])");
    Finish(StoreActions::GetDelegatedVexos(0, 3));
    // The list has grown in the meantime, so the page from offset 3 begins with creature 3, which
    // the first page already had.
    lend(R"([{"id": 1}, {"id": 2}, {"id": 2}, {"id": 3, "level": 4}, {"id": 4}])");
    Finish(StoreActions::GetDelegatedVexos(3, 3));
    // The new page goes first, followed by the old entries that it doesn't contain. Creature 3 is
    // therefore listed once, with its new level.
    EXPECT_EQ(ids(), (std::vector{3, 4, 1, 2}));
    EXPECT_EQ(State().GetDelegatedVexos()->Get(3)->level, 4);
    EXPECT_FALSE(State().GetDelegatedVexos()->IsOutdated());
    // A page from offset 0 replaces the list, which removes creatures 1 and 2 that are no longer
    // lent.
    lend(R"([{"id": 3}, {"id": 4}])");
    Finish(StoreActions::GetDelegatedVexos(0, 3));
    EXPECT_EQ(ids(), (std::vector{3, 4}));
}

TEST_F(PlayerSlicesTest, ClearsSlicesWhenAnotherPlayerSignsIn) {
    Finish(StoreActions::GetPlayerStats());
    // Saves Mila's stats, so that the test also covers the stored copy and not just the slice in
    // memory.
    Finish(StoreActions::Persist<PlayerStatReducer>());
    SignIn("careful@practice.test");
    EXPECT_EQ(State().GetLoginData()->userId, otto);
    EXPECT_FALSE(State().GetPlayerStat()->updatedAt.IsSet());
    // Restoring must not bring Mila's stats back into Otto's session. An unset `updatedAt` means
    // that no stats were loaded.
    GameServerAPI::RestoreState(PlayerStatReducer::Name());
    Frame::Run();
    EXPECT_FALSE(State().GetPlayerStat()->updatedAt.IsSet());
}

TEST_F(PlayerSlicesTest, IgnoresAnswersForThePreviousPlayer) {
    // Both requests are held so that their answers arrive after Otto has signed in: one for Mila's
    // stats and one that would log her in again.
    server.Command("faults", R"({"path": "/players/me/stats", "do": "hold"})");
    const ActionPtr late = StoreActions::GetPlayerStats();
    server.Command("faults", R"({"path": "/authentication/login-by-zembo-token", "do": "hold"})");
    const ActionPtr login = StoreActions::LoginByAccountToken(State().GetLoginData()->accountToken);
    int reduced = 0;
    for (const ActionPtr& action : {late, login}) {
        GameServerAPI::Dispatch(action, [&](const ActionPtr&) { ++reduced; });
    }
    SignIn("careful@practice.test");
    // If an answer had arrived before the change of player, the test would prove nothing.
    ASSERT_EQ(reduced, 0);
    server.Command("release", "{}");
    ASSERT_TRUE(RunUntil([&] { return reduced == 2; }));
    // Both answers did arrive, so they were ignored for belonging to the previous player and not
    // because they were missing. The callbacks run all the same, and callers don't wait in vain.
    EXPECT_TRUE(late->response && login->response);
    EXPECT_EQ(State().GetLoginData()->userId, otto);
    EXPECT_FALSE(State().GetPlayerStat()->updatedAt.IsSet());
    Finish(late); // the same request, but now for the new player
    EXPECT_TRUE(State().GetPlayerStat()->updatedAt.IsSet());
}

TEST_F(PlayerSlicesTest, DropsFollowUpRequestsOfThePreviousPlayer) {
    // Buying the booster leads to a follow-up request for the chests. The purchase is held until
    // Otto is signed in, when that request would be sent in his name.
    server.Command("faults", R"({"path": "/user-booster/buy", "do": "hold"})");
    bool isReduced = false;
    GameServerAPI::Dispatch(StoreActions::BuyChestBooster(), [&](const ActionPtr&) { isReduced = true; });
    SignIn("careful@practice.test");
    ASSERT_FALSE(isReduced);
    server.Command("release", "{}");
    ASSERT_TRUE(RunUntil([&] { return isReduced; }));
    // The frames give a wrong follow-up request the chance to be sent, and the finished request
    // after them gives it time to reach the server's log.
    for (int i = 0; i < 5; ++i) Frame::Run();
    Finish(StoreActions::GetPlayerStats());
    EXPECT_EQ(server.Ask("/practice/log").body.find("/chests"), std::string::npos)
        << "Mila's chests would become Otto's";
}

TEST_F(PlayerSlicesTest, StoresTheResultsOfCaptchaChecks) {
    server.Command("config", R"({"players": {")" + mila + R"(": {"checkIn": {"captcha": true}}}})");
    const auto tracking = [] { return State().GetTrackingToken(); };

    const ActionPtr asked = Finish(TrackingActions::Checkin(""));
    EXPECT_EQ(tracking()->state, TrackingTokenState::CaptchaRequired);
    EXPECT_FALSE(tracking()->lastestPuzzle.empty());
    EXPECT_EQ(tracking()->remain, 3);
    // The practice server includes the solution in its answer. It isn't kept in the slice, so it
    // is read from the response text.
    const int solution = static_cast<int>(Json::Parse(*asked->response)["solution"].Integer());

    Finish(TrackingActions::SubmitCheckinCaptcha(solution));
    EXPECT_EQ(tracking()->state, TrackingTokenState::Ok);
    const std::string token = tracking()->trackingToken;
    EXPECT_FALSE(token.empty());

    // Checking a valid token stores the code from the answer but keeps the token. A token that the
    // server rejects empties the state and removes the stored token.
    Finish(TrackingActions::CheckIngame(token));
    EXPECT_EQ(tracking()->lastestIngameCode, "no");
    EXPECT_EQ(tracking()->trackingToken, token);
    Finish(TrackingActions::CheckIngame("forged"));
    EXPECT_EQ(tracking()->state, TrackingTokenState::Empty);
    EXPECT_EQ(tracking()->trackingToken, "");
    // Events can be sent without a token, which the previous check has just removed.
    EXPECT_FALSE(Finish(TrackingActions::TrackEvents("mouse", R"({"x": 1})"))->error);
}

} // namespace
