/*
 * Opens the home scene with a server whose data and failures are set through server.Command and
 * Break, and checks what the scene loads, when it loads it again and what it tells the player.
 * Answers arrive while frames run, so the tests wait with RunUntil for a state in the store, the
 * profile or the views. To show that something was or wasn't requested, they compare CountRequests
 * before and after. Tests of reloading change the server's data first and then load the scene
 * again or move the server time, so new values can't come from the first visit.
 */
#include "AtHome.h"

#include "app/Main.h"
#include "battle/net/BattleConnectorV2.h"
#include "home/HomeScene.h"
#include "home/HomeSession.h"
#include "models/GameProfile.h"
#include "models/PlayerStatData.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/ItemListState.h"
#include "models/creatures/MyVexosData.h"
#include "models/creatures/TeamData.h"
#include "models/economy/ChestListData.h"
#include "models/economy/CurrencyAmount.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/MailsData.h"
#include "models/economy/QuestsData.h"
#include "models/economy/SeasonInfo.h"
#include "models/economy/UserBattlePassesData.h"
#include "store/actions/CreateSaveAction.h"
#include "store/actions/RewardActions.h"
#include "store/actions/TeamActions.h"
#include "ui/framework/SystemMessagePopup.h"
#include "ui/widgets/texts/TimeLeft.h"

using testing::HasSubstr;
using testing::Not;

namespace {

class HomeSceneTest : public AtHome {
protected:
    static LocalPlayerProfile& Profile() { return *LocalPlayerProfile::Instance(); }
    // This is a reference into the profile and not a copy, so its text changes with the active
    // team.
    static const std::string& DefaultTeam() { return Profile().GetCommonData().activeTeam; }
};

TEST_F(HomeSceneTest, LoadsThePlayersDataAndVerifiesTheTeam) {
    ComeHome();
    ASSERT_TRUE(RunUntil(IsVerified));
    EXPECT_EQ(Profile().GetCommonData().myTeams.front(), DefaultTeam());
    EXPECT_EQ(Profile().GetVerifiedTeam(), DefaultTeam());
    const int fighter = std::stoi(State().GetTeams()->GetTeamState(DefaultTeam())->fighters[0].fighterId);
    // One condition covers all of this data, so the order in which the answers arrive doesn't
    // matter.
    EXPECT_TRUE(RunUntil([&] {
        return State().GetGenes()->GetVexoEquipments(fighter) && State().GetMyProfile() &&
               !State().GetMyVexos()->items.empty() && State().GetDelegatedVexos()->Get(415) &&
               !State().GetChests()->items.empty() &&
               State().GetCurrencies()->GetAmountInt(CurrencyId::gold) == 1250;
    }));
    EXPECT_EQ(State().GetMyProfile()->guild.name, "The Teapot Order");
    EXPECT_EQ(CountRequests("/v1/guild-seasons"), 1);

    // The "?" limits the count to requests for the list. Requests about a single team go on with
    // "/" after "teams" and aren't counted here.
    const long asked = CountRequests("/v1/players/me/teams?");
    // Drops the result of the first visit, so that the wait below needs a new verification.
    Profile().SetVerifiedTeam("");
    // Takes the delegated vexo 415 away on the server. The store still has it until the scene is
    // loaded again.
    server.Command("config", Json{{"players", {{mila, {{"delegated", Json::List()}}}}}}.ToText());
    Scenes::Load(SceneNames::Home);
    ASSERT_TRUE(RunUntil(IsVerified)) << "an active team is chosen again";
    EXPECT_TRUE(RunUntil([] { return !State().GetDelegatedVexos()->Get(415); }))
        << "the owner has taken it back";
    EXPECT_EQ(CountRequests("/v1/players/me/teams?"), asked) << "the list is known already";
}

TEST_F(HomeSceneTest, BackgroundLoadingFailsSilently) {
    Object listener;
    // `failed` collects the paths of the failed requests, while `notice` keeps the last message
    // that was meant for the player.
    std::string failed, notice;
    SignalHub::Bind<RequestFailedSignal>(&listener,
                                         [&](const RequestFailedSignal& one) { failed += one.api; });
    SignalHub::Bind<NoticeSignal>(&listener, [&](const NoticeSignal& one) { notice = one.message; });
    Break("/delegated-vexos", 500);
    Break("/guild/vexos", 500);
    ComeHome();
    const auto hasFailed = [&](const char* path) { return failed.find(path) != std::string::npos; };
    // Both failures have to happen first, since an empty notice would prove nothing before them.
    EXPECT_TRUE(RunUntil([&] { return hasFailed("/delegated-vexos") && hasFailed("/guild/vexos"); }));
    // A notice that comes a little after the failure still has these frames to arrive.
    for (int i = 0; i < 3; ++i) Frame::Run(0.01);
    EXPECT_EQ(notice, "");
}

TEST_F(HomeSceneTest, ShowsANewTierAfterABattle) {
    const auto tells = [](const char* tier) {
        // The view may not exist yet while the scene is loading, so it is looked up before its
        // text is read.
        return RunUntil([=] { return Find("tierView") && TextOf("tierView") == tier; });
    };
    ComeHome();
    EXPECT_TRUE(tells("SILVER-2"));
    server.Command("config",
                   Json{{"players", {{mila, {{"stats", {{"ranking", {{"score", 1300}}}}}}}}}}.ToText());
    // Loading the scene again takes the place of coming back from a battle with the new score.
    Scenes::Load(SceneNames::Home);
    EXPECT_TRUE(tells("SILVER-1"));
}

TEST_F(HomeSceneTest, ChecksInAndReloadsAtMidnight) {
    ComeHome();
    ASSERT_TRUE(RunUntil(IsVerified));
    const Json changes{{"players", {{mila, {{"stats", {{"ranking", {{"score", 1300}}}}}}}}},
                       {"season", {{"season", {{"id", 5}}}}}};
    // The new score and season are on the server before midnight comes, but nothing has told the
    // client, so finding them in the store later proves a reload.
    server.Command("config", changes.ToText());
    const auto isGreeted = [] {
        // The quest may be unknown until the quests have been loaded, which counts as not greeted.
        const QuestItem* greeting = State().GetQuests()->Find(1);
        return greeting && greeting->currentProgress == 1;
    };
    EXPECT_FALSE(isGreeted());
    // Moves the server time to midnight instead of waiting for it. The check-in and the reload
    // both have to follow from this alone.
    Main::RecordServerTime(TimeLeft::NextMidnight().Seconds());
    EXPECT_TRUE(RunUntil(isGreeted));
    EXPECT_TRUE(RunUntil(
        [] { return State().GetPlayerStat()->ranking.score == 1300 && State().GetSeason()->id == 5; }));
}

TEST_F(HomeSceneTest, LoadsTheNextSeasonOnceItHasStarted) {
    constexpr const char* path = "/v1/season/config";
    ComeHome();
    ASSERT_TRUE(RunUntil([] { return IsVerified() && State().GetSeason()->IsValid(); }));
    // Puts the battle pass and the mails of the old season into the store. The wait at the end can
    // then succeed only if the scene fetches both again.
    Finish(StoreActions::BattlePass_Get());
    Finish(StoreActions::GetMails());
    const long before = CountRequests(path);
    // The season is over at `endAt` itself, while the server still answers with the same season.
    Main::RecordServerTime(State().GetSeason()->endAt.Seconds());
    // One new request could be the single attempt at the end of the season. A second one shows
    // that the scene asks again after it has received the old season.
    EXPECT_TRUE(RunUntil([&] { return CountRequests(path) > before + 1; }));
    EXPECT_EQ(State().GetSeason()->id, 4) << "the server is still preparing the next one";

    // The distant `endAt` keeps the new season from being over as well, which would start the
    // requests again. The empty mails and the score of 1300 show that the other data is renewed
    // along with the season.
    const Json changes{
        {"season", {{"season", {{"id", 5}, {"endAt", "2099-01-01T00:00:00Z"}}}}},
        {"players",
         {{mila, {{"mails", Json::List()}, {"stats", {{"ranking", {{"score", 1300}, {"best", 0}}}}}}}}}};
    server.Command("config", changes.ToText());
    Frame::Run(5); // until the next request
    EXPECT_TRUE(RunUntil([] {
        return State().GetBattlePass()->highestScore == 1300 && State().GetMails()->items.empty() &&
               State().GetPlayerStat()->ranking.score == 1300;
    }));
    const long asked = CountRequests(path);
    // These 100 seconds are far longer than the 5 that led to the next request above, so continued
    // polling would be counted.
    for (int i = 0; i < 100; ++i) Frame::Run(1);
    EXPECT_EQ(CountRequests(path), asked) << "nothing is left to request";
}

TEST_F(HomeSceneTest, NewPlayersChooseAClass) {
    SignIn("newcomer@practice.test");
    Break("/players/me/teams", 200); // some servers answer like this if there are no teams
    ComeHome();
    EXPECT_TRUE(Sees(ViewNames::ChooseYourClass));
    UIManager::Instance()->Hide(ViewNames::ChooseYourClass);
    // Hiding the view doesn't withdraw the offer. It ends when the player has taken a team.
    ASSERT_TRUE(HomeScene::OffersFreeTeam());
    Finish(StoreActions::TakeFreeTeam(901));
    EXPECT_FALSE(HomeScene::OffersFreeTeam());
}

TEST_F(HomeSceneTest, LoggingOutEndsTheSearch) {
    AppFlags::OfflineMode = false;
    // An opponent is found only after 60 seconds, so the search is still running when the player
    // logs out.
    server.Command("config", R"({"battles": {"seconds": {"opponent": 60}}})");
    ComeHome();
    auto* client = Locator<IPlayerStateClient>::Instance();
    ASSERT_TRUE(RunUntil([&] { return client->GetStateType() == MatchMakingStateType::Idle; }));
    client->RequesteMatch({.matchMode = MMRequest::MatchMode::PvP, .teamID = 1});
    const auto line = BattleConnectorV2::Instance();
    // Without this wait, a line that had never been connected would pass the check at the end.
    ASSERT_TRUE(RunUntil([&] { return line->IsAuthorized(); }));
    HomeSession::LogOut();
    EXPECT_TRUE(RunUntil([&] { return !line->IsConnected(); }));
}

TEST_F(HomeSceneTest, ReportsASearchThatTheServerEnds) {
    AppFlags::OfflineMode = false;
    server.Command("config", R"({"battles": {"seconds": {"opponent": 60}}})");
    ComeHome();
    auto* client = Locator<IPlayerStateClient>::Instance();
    const auto search = [&] {
        // The second search comes right after the first has been ended, so the client has to be
        // idle again before it can start. A failed ASSERT in this lambda leaves the lambda and not
        // the test.
        ASSERT_TRUE(RunUntil([&] { return client->GetStateType() == MatchMakingStateType::Idle; }));
        // Removes the toast about the previous search, which would otherwise be taken for one
        // about this search.
        UIManager::Instance()->HideAll(LayerType::Toast, true);
        client->RequesteMatch({.matchMode = MMRequest::MatchMode::PvP, .teamID = 1});
        // The lobby state alone isn't enough: the connection has to be up as well, since the test
        // goes on to cut it.
        ASSERT_TRUE(RunUntil([&] {
            return client->GetStateType() == MatchMakingStateType::PvPLobby &&
                   BattleConnectorV2::Instance()->IsAuthorized();
        }));
    };
    const auto isToldOfEnd = [] { return TextsOf("Toast").find("lost your place") != std::string::npos; };
    search();
    server.Command("disconnect", R"({"path": "/battle"})");
    EXPECT_TRUE(RunUntil(isToldOfEnd));

    search();
    client->OnAbortEnqueue();
    ASSERT_TRUE(RunUntil([&] { return client->GetStateType() == MatchMakingStateType::Idle; }));
    // Gives a toast about the end of the search one frame to appear before its absence is checked.
    Frame::Run();
    EXPECT_FALSE(isToldOfEnd()) << "the player has cancelled the search";
}

TEST_F(HomeSceneTest, TheFirstTeamReplacesAMissingActiveTeam) {
    Profile().SetVerifiedTeam("gone");
    ComeHome();
    // The profile starts with "gone" as its verified team, so the wait also requires that another
    // team has become the active one.
    ASSERT_TRUE(RunUntil([] { return IsVerified() && DefaultTeam() != "gone"; }));
    EXPECT_EQ(DefaultTeam(), Profile().GetCommonData().myTeams.front());
}

TEST_F(HomeSceneTest, RefusedTeamsAreReportedOnceAndNotCheckedAgain) {
    const struct {
        int code;
        VerifiedTeamStatus status;
        const char* toast;
    } cases[] = {{400047, VerifiedTeamStatus::BannedOne, "Contain banned vexo"},
                 {400048, VerifiedTeamStatus::ValidationFailed, "Invalid vexo owner"}};
    for (const auto& one : cases) {
        // Both cases run in one test, so each has to begin without a verified team and with the
        // server reset. The count of exactly one request below depends on that.
        Profile().SetVerifiedTeam("");
        server.Command("reset", "{}");
        // The slash at the end spares the request for the list, so the teams still load and only
        // the check of a single team is refused.
        Break("/players/me/teams/", 400, {{"_error", one.code}});
        ComeHome();
        ASSERT_TRUE(RunUntil([&] { return Profile().lastVerifiedTeamStatus == one.status; })) << one.code;
        EXPECT_THAT(TextsOf("Toast"), HasSubstr(one.toast));
        // A second check would be sent within these frames if the refusal didn't count as a
        // result.
        for (int i = 0; i < 20; ++i) Frame::Run();
        EXPECT_EQ(CountRequests("/v1/players/me/teams/"), 1);
        EXPECT_FALSE(IsVerified());
        // Ends this visit, so that the next case starts the scene anew. The server API has to be
        // created again and be ready before ComeHome needs it.
        Frame::Shutdown();
        GameServerAPI::TouchInstance();
        ASSERT_TRUE(RunUntil([] { return GameServerAPI::Instance()->IsInitialized(); }));
    }
}

TEST_F(HomeSceneTest, AVerdictOnThePreviousTeamKeepsTheNewOneActive) {
    ComeHome();
    ASSERT_TRUE(RunUntil(IsVerified));
    TeamData other = *State().GetTeams()->GetTeamState(DefaultTeam());
    // The copy gives up the id of the first team, so saving it creates another team, whose id is
    // read from the answer.
    const std::string first = std::exchange(other.id, "");
    other.name = "Second";
    const ActionPtr saved = Finish(StoreActions::CreateSaveAction(other));
    ASSERT_FALSE(saved->error) << saved->error->ToString();
    const std::string second = saved->answer["id"].Text();
    Profile().AddTeam(second);

    // The flag asks for a new verification of the active team and is cleared once that is
    // finished, which the wait below uses.
    AppFlags::RequestSyncCurrentTeam = true;
    Frame::Run(); // sends the request to verify the first team
    // The active team changes while the answer about the first one is still on its way. If that
    // answer were stored without comparing the teams, the first one would become active again.
    Profile().SetDefaultTeam(second);
    ASSERT_TRUE(RunUntil([&] { return !AppFlags::RequestSyncCurrentTeam; }));
    EXPECT_EQ(DefaultTeam(), second);
    EXPECT_EQ(Profile().GetVerifiedTeam(), second);

    other.id = second;
    other.name = "Renamed";
    Finish(StoreActions::CreateSaveAction(other));
    // Fetching the list has to bring the new name for a team that the store already knows, and
    // must not cost it its three fighters.
    Finish(StoreActions::GetPlayerTeams(20));
    EXPECT_EQ(State().GetTeams()->GetTeamState(second)->name, "Renamed");
    EXPECT_EQ(State().GetTeams()->GetTeamState(second)->fighters.size(), 3u);
}

TEST_F(HomeSceneTest, AnExpiredLoginIsReportedOnce) {
    // Fails every request under this path, so several requests can report the expired login at
    // about the same time.
    Break("/v1/", 401);
    ComeHome();
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    EXPECT_THAT(TextsOf("System"), HasSubstr("session has ended"));
    EXPECT_EQ(State().GetLoginData()->gameToken, "");
    // Stands for more requests that fail in the same way. Popups are counted as components below,
    // so one that lies beneath another is found too.
    for (int i = 0; i < 5; ++i) SignalHub::Emit(UnauthorizedErrorSignal{});
    EXPECT_EQ(UIManager::Instance()->GetObject()->GetComponentsInChildren<SystemMessagePopup>().size(), 1u);
    Press("ok");
    EXPECT_TRUE(RunUntil([] { return Scenes::GetActiveName() == SceneNames::Splash; }));
}

TEST_F(HomeSceneTest, AnotherPlayerSeesOnlyTheirOwnTeams) {
    const auto readTeams = [] {
        Show(ViewNames::MyTeams);
        // The slots appear only when the page has its teams, so the text isn't read before that.
        EXPECT_TRUE(RunUntil([] { return Find("slot1"); }));
        return TextsOf("Panel");
    };
    // Changes the player without restarting the program, so anything that the store or the profile
    // keeps from the previous player would show up. The address can be set only after SignIn,
    // which provides the userId.
    const auto changeTo = [&](const std::string& email) {
        HomeSession::LogOut();
        ASSERT_TRUE(RunUntil([] { return Scenes::GetActiveName() == SceneNames::Splash; }));
        EXPECT_EQ(State().GetLoginData()->gameToken, "");
        SignIn(email);
        Profile().SetMyAddress(State().GetLoginData()->userId);
        Scenes::Load(SceneNames::Home);
    };
    ComeHome();
    ASSERT_TRUE(RunUntil(IsVerified));
    EXPECT_THAT(readTeams(), HasSubstr("Breakfast Club"));

    changeTo("curious@practice.test");
    EXPECT_TRUE(RunUntil([] { return Find("noTeam"); }));

    // This player's team has the same id as Mila's.
    changeTo("careful@practice.test");
    bool isAskedToChoose = false;
    ASSERT_TRUE(RunUntil([&] {
        // The question could appear and vanish again before the team is verified, so it is looked
        // for on every turn. A single look after the wait would miss it.
        isAskedToChoose |= Find("noTeam") != nullptr;
        return IsVerified();
    }));
    EXPECT_FALSE(isAskedToChoose) << "the previous player was asked to";
    const std::string teams = readTeams();
    EXPECT_THAT(teams, HasSubstr("House Rules"));
    // Since both teams have the same id, one left over in the store would pass for this player's.
    // These texts belong to Mila's page.
    for (const char* former : {"Breakfast Club", "Rainy Day Plan", "#101"})
        EXPECT_THAT(teams, Not(HasSubstr(former)));
}

TEST_F(HomeSceneTest, FollowsTheServersTimeAndLeavesForMaintenance) {
    ComeHome();
    ASSERT_TRUE(RunUntil(IsVerified));
    // 5000 seconds are far more than the tolerance of 8 below, so the device's own time can't pass
    // for the server's.
    const std::int64_t now = Date::Now().Seconds(), later = now + 5000;
    const Json window{
        {"from", std::to_string(now - 60)}, {"to", std::to_string(now + 600)}, {"message", "Tea"}};
    const auto tell = [](std::int64_t time) {
        SignalHub::Emit(ServerTimeSignal{time});
        for (int i = 0; i < 30; ++i) Frame::Run();
    };
    tell(later);
    EXPECT_NEAR(static_cast<double>(Main::TrustedServerUnixTimeS()), static_cast<double>(later), 8);
    tell(0);
    EXPECT_GE(Main::TrustedServerUnixTimeS(), later) << "0 isn't a time";

    ASSERT_TRUE(RunUntil([&] { return CountRequests("/content/maintenance.json") > 0; }))
        << "requests the maintenance window";
    server.Command("config", Json{{"maintenance", {{"sm", window}}}}.ToText());
    // Only 100 seconds after `later`, the new window on the server isn't noticed yet, because the
    // file isn't requested again so soon.
    tell(later + 100);
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::Home) << "the last check is less than two minutes ago";
    // Now 130 seconds have passed, which is more than the two minutes between checks, so the
    // window is fetched and the scene is left.
    SignalHub::Emit(ServerTimeSignal{later + 130});
    EXPECT_TRUE(RunUntil([] { return Scenes::GetActiveName() == SceneNames::Splash; }));
}

TEST_F(HomeSceneTest, ShowsGuildMessagesAsToasts) {
    ComeHome();
    // The events are pushed to a connected client, so they are sent only after the chat has
    // reported its connection.
    ASSERT_TRUE(RunUntil([] { return TextsOf("Toast").find("Chat Connected") != std::string::npos; }));
    const auto say = [&](const std::string& sender, const std::string& text) {
        const Json message{{"sender", sender}, {"content", text}};
        server.Command("event", Json{{"event", "chat"}, {"data", message}}.ToText());
    };
    say(mila, "mine");
    say(otto, "@Sticker#win_first");
    say(otto, "@Mila#000a11 @Reply#3\n<b>" + std::string(100, 'x') + "</b>");
    // Of the last message, the mention, the reply mark, the line break and the tags are dropped,
    // and its 100 letters are cut to 80. The line break at the end proves the cut, since a longer
    // text would have another "x" there.
    const std::string shown = "Chat: " + std::string(80, 'x') + "\n";
    EXPECT_TRUE(RunUntil([&] { return TextsOf("Toast").find(shown) != std::string::npos; }))
        << TextsOf("Toast");
}

} // namespace
