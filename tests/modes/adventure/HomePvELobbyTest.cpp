/*
 * Plays through the lobby of the campaign against a test server: choosing a stage, requesting a
 * fight, and coping with slow or failing answers. Requests for fights don't reach a server but end
 * in a fake client, which records them and whose state the tests then set by hand to play the
 * other side. Data on stages and stars comes from the packaged campaign and from the server's
 * answers, which commands can change or break beforehand. Most steps wait with RunUntil, because
 * the views react over several frames.
 */
#include "screens/SignedIn.h"

#include "models/battle/MorvaleCampaignData.h"
#include "store/actions/TrackingActions.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/figures/FighterUIProvider.h"

using testing::HasSubstr;

namespace {

using MatchState = MatchMakingStateType;

/// Mila has cleared the first three of thirty stages, with three, two and one stars.
class HomePvELobbyTest : public SignedIn {
protected:
    // Stands in for the matchmaking client. A request is stored and leaves the client in the
    // requesting state until a test sets another one, so the lobby can be watched while it waits.
    struct Matches : Client {
        void RequesteMatch(const MMRequest& request) override {
            asked.push_back(request);
            state = MatchState::RequestingCampain;
        }
        std::vector<MMRequest> asked;
    };

    HomePvELobbyTest() {
        // Members are initialized before the constructor's body runs, so matches already exists
        // here although it is declared last.
        client = matches;
        Locator<IPlayerStateClient>::Set(std::shared_ptr<IPlayerStateClient>(matches));
        Locator<MorvaleCampaignData>::Set(MorvaleCampaignData::ReadPackaged());
        // With no stage remembered, the lobby selects the first uncleared one, which is stage 4
        // for Mila.
        Profile().pveInfo = {};
        Profile().lastVerifiedTeamStatus = VerifiedTeamStatus::Valid;
    }
    // Locators and flags outlive the fixture. They are reset here and not at the end of a test,
    // since a failed ASSERT leaves the test early.
    ~HomePvELobbyTest() override {
        Locator<MorvaleCampaignData>::Set(nullptr);
        AppFlags::EnableCaptcha = false;
    }

    static void Open() { Show(ViewNames::HomePvELobby); }
    // Waits for the stage to appear, and returns false if it doesn't.
    static bool ShowsStage(const std::string& stage) {
        return RunUntil([&] { return TextOf("levelNameText") == stage; });
    }
    /// Returns a stage's point on the map. `stage` counts from 1, as on screen.
    static SceneObject& GetStagePoint(int stage) {
        // The number is used as an index without subtracting 1, so stage 1 is the second child of
        // the road.
        return *Find("content")->GetChildren()[0]->GetChildren()[static_cast<std::size_t>(stage)];
    }
    static void TapStage(int stage) { GetStagePoint(stage).GetComponentInChildren<Button>()->Click(); }
    static bool IsOpen(int stage) { return GetStagePoint(stage).Find("itemHolder")->IsActive(); }
    // Any view on the loading layer blocks the screen.
    static bool IsWaiting() { return !UIManager::Instance()->GetTopView(LayerType::Loading).empty(); }

    std::shared_ptr<Matches> matches = std::make_shared<Matches>();
};

TEST_F(HomePvELobbyTest, StagesAreOpenUpToTheFirstUnclearedOne) {
    Open();
    ASSERT_TRUE(ShowsStage("4 · Leafy Cellar"));
    // Three, two and one stars make 6, and thirty stages with three stars each allow 90.
    EXPECT_EQ(TextOf("starCount"), "6/90");
    EXPECT_EQ(TextOf("enemyCountText"), "6 chimeras in 2 waves");
    // Three stages are cleared, so the fourth is the last open one.
    for (const auto& [stage, isOpen] : {std::pair(1, true), {4, true}, {5, false}, {30, false}})
        EXPECT_EQ(IsOpen(stage), isOpen) << stage;
    EXPECT_EQ(GetStagePoint(30).GetRectTransform()->GetAnchoredPosition().y,
              GetStagePoint(20).GetRectTransform()->GetAnchoredPosition().y)
        << "the road repeats itself every ten stages";

    TapStage(2);
    EXPECT_TRUE(ShowsStage("2 · Lantern Steps"));
    // Stage 5 is still closed. Tapping it brings up a message and must leave stage 2 selected.
    TapStage(5);
    EXPECT_EQ(Seen(), ViewNames::CommonErrorPopup);
    UIManager::Instance()->HideAll(LayerType::Sytem);
    EXPECT_EQ(TextOf("levelNameText"), "2 · Lantern Steps");
}

TEST_F(HomePvELobbyTest, RequestsOneFightAndUnblocksTheScreenIfItFails) {
    Open();
    ASSERT_TRUE(ShowsStage("4 · Leafy Cellar"));
    // These are the three states by which a request can end without a fight. Each has to lift the
    // block from the screen.
    for (const MatchState end : {MatchState::Idle, MatchState::None, MatchState::Error}) {
        matches->state = MatchState::Idle;
        Tap("fightButton");
        ASSERT_EQ(matches->asked.size(), 1u);
        EXPECT_EQ(matches->asked[0].teamID, 1);
        EXPECT_EQ(matches->asked[0].stageID, 4);
        EXPECT_TRUE(IsWaiting());
        matches->state = end;
        EXPECT_TRUE(RunUntil([] { return !IsWaiting(); })) << static_cast<int>(end);
        // The recorded requests are dropped so that the next round can again expect exactly one.
        matches->asked.clear();
    }
    Profile().lastVerifiedTeamStatus = VerifiedTeamStatus::BannedOne;
    matches->state = MatchState::Idle;
    Frame::Run();
    Tap("fightButton");
    EXPECT_TRUE(matches->asked.empty()) << "a banned team can't fight";
    EXPECT_THAT(TextOf("bannedComponent"), HasSubstr("banned"));
}

/// A link may lead to another page while the tracking service is being asked.
TEST_F(HomePvELobbyTest, AFrozenLobbyRequestsNoFight) {
    // With this flag, a tap on the fight button first asks the tracking service, which opens the
    // gap in which another page can appear.
    AppFlags::EnableCaptcha = true;
    server.Command("config", Json{{"players", {{mila, {{"checkIn", {{"captcha", false}}}}}}}}.ToText());
    server.Command("faults", R"({"path": "/captcha/result", "do": "status", "status": 200,
        "body": {"code": "ok", "token": "a.b.c"}})");
    Finish(TrackingActions::SubmitCheckinCaptcha(0));
    Open();
    ASSERT_TRUE(ShowsStage("4 · Leafy Cellar"));
    // The answer is held back until the release command below, so the lobby is certain to be
    // frozen when it arrives.
    Break("/captcha/check-ingame", "hold");
    Tap("fightButton");
    ASSERT_TRUE(IsWaiting());
    UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    server.Command("release", "{}");
    EXPECT_TRUE(RunUntil([] { return !IsWaiting(); })) << "the other page must not stay blocked";
    // The late answer must not start a fight behind the page that the player sees now.
    EXPECT_TRUE(matches->asked.empty());
    UIManager::Instance()->Hide(ViewNames::Settings);
    // The abandoned attempt leaves nothing locked: the same button works once the lobby is back.
    Tap("fightButton");
    EXPECT_TRUE(RunUntil([this] { return matches->asked.size() == 1; }));
}

TEST_F(HomePvELobbyTest, RefusesToFightDuringASearch) {
    Open();
    ASSERT_TRUE(ShowsStage("4 · Leafy Cellar"));
    // A search started elsewhere is simulated by the client's state alone. The tap must be refused
    // without changing it into a campaign request.
    matches->state = MatchState::PvPLobby;
    EXPECT_THAT(Tap("fightButton"), HasSubstr("still looking for an opponent"));
    EXPECT_TRUE(matches->asked.empty());
    EXPECT_FALSE(IsWaiting());
}

TEST_F(HomePvELobbyTest, NewPlayersStartAtTheFirstStage) {
    // Four ways for an answer to contain no stars: an empty list, a null list, no list, and no
    // object at all.
    for (const char* stars : {R"({"_items": []})", R"({"_items": null})", R"({"worldID": 1})", "null"}) {
        SCOPED_TRACE(stars);
        // The answer has to be prepared before the lobby opens and asks for the stars. Its status
        // is 200, so it is the odd body that is tested, not a failed request.
        server.Command("faults", Json{{"path", "/v1/players/me/worlds"},
                                      {"do", "status"},
                                      {"status", 200},
                                      {"body", Json::Parse(stars)}}
                                     .ToText());
        Open();
        ASSERT_TRUE(ShowsStage("1 · Puddle Gate"));
        EXPECT_TRUE(RunUntil([] { return TextOf("starCount") == "0/90"; }));
        EXPECT_EQ(Seen(), ViewNames::HomePvELobby) << "this is no error";
        UIManager::Instance()->HideAll(true);
    }
}

TEST_F(HomePvELobbyTest, NoFightBeforeTheTeamIsShown) {
    Open();
    ASSERT_TRUE(ShowsStage("4 · Leafy Cellar"));
    Profile().SetDefaultTeam("77"); // a team that isn't loaded yet
    // While the team is loading, a tap does nothing. Once it is clear that there is no team, the
    // same tap explains what is needed.
    ASSERT_TRUE(RunUntil([] { return Find("teamWaiting"); }));
    Tap("fightButton");
    EXPECT_TRUE(matches->asked.empty());
    Profile().SetDefaultTeam("");
    ASSERT_TRUE(RunUntil([] { return Find("noTeam"); }));
    EXPECT_THAT(Tap("fightButton"), HasSubstr("You need a team"));
}

TEST_F(HomePvELobbyTest, AVictorySelectsTheNextStageAndFailedRequestsKeepTheStars) {
    Open();
    ASSERT_TRUE(ShowsStage("4 · Leafy Cellar"));
    UIManager::Instance()->Hide(ViewNames::HomePvELobby);
    server.Command("fill", R"({"stars": 7})");
    // The second number is the stage that the player was at. Stage 7 is the last cleared one, so
    // the lobby moves on to 8. Below, stage 3 lies behind the progress already made, so it stays
    // selected.
    Profile().pveInfo = {1, 7};
    Open();
    EXPECT_TRUE(ShowsStage("8 · Crooked Camp"));

    UIManager::Instance()->Hide(ViewNames::HomePvELobby);
    Profile().pveInfo = {1, 3};
    // The request fails this time, so the stars known from the previous visit have to remain:
    // stage 8 is still open at the end.
    Break("/v1/players/me/worlds", "status");
    Open();
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
    UIManager::Instance()->HideAll(LayerType::Sytem);
    EXPECT_EQ(TextOf("levelNameText"), "3 · Wobbling Hall") << "players who replay a stage continue there";
    EXPECT_TRUE(IsOpen(8));
}

/// A link may lead to another page while the stars are loading.
TEST_F(HomePvELobbyTest, StarsThatCantBeLoadedWhileFrozenAreLoadedOnReturn) {
    // The fault covers two answers and delays them by 0.2 seconds. It is used up by the time the
    // player confirms the message, so that attempt succeeds.
    const Json late{{"path", "/v1/players/me/worlds"}, {"do", "status"}, {"seconds", 0.2}, {"times", 2}};
    server.Command("faults", late.ToText());
    UIManager::Instance()->Show(ViewNames::HomePvELobby);
    // Settings opens right after the lobby, before the delayed answer can arrive.
    UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    // Gives the delayed answer time to arrive and be handled while the lobby is frozen. The comma
    // makes both calls the body of the loop.
    for (int i = 0; i < 50; ++i) MainThread::WaitForPost(0.01), Frame::Run(0.01);
    // The failure must not be reported on top of another page. The message waits for the return to
    // the lobby.
    EXPECT_EQ(Seen(), ViewNames::Settings);
    UIManager::Instance()->Hide(ViewNames::Settings);
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return TextOf("starCount") == "6/90"; }));
}

TEST_F(HomePvELobbyTest, ShowsTheNewDefaultTeam) {
    Open();
    // Looks up the graphic anew at each call, since a change of team may replace the objects.
    const auto first = [] {
        return Find("levelIndicateController")->GetComponentInChildren<Vexo2dSkeletonGraphic>()->GetVexoId();
    };
    ASSERT_TRUE(RunUntil([&] { return first() == "101"; }));
    Profile().SetDefaultTeam("2");
    EXPECT_TRUE(RunUntil([&] { return first() == "105"; }));
}

TEST_F(HomePvELobbyTest, AnUndiscoveredWorldFollowsTheLastOne) {
    Open();
    ASSERT_TRUE(ShowsStage("4 · Leafy Cellar"));
    Tap("btnWorld");
    ASSERT_TRUE(Sees(ViewNames::PvEWorldSelection));
    EXPECT_EQ(TextOf("processText"), "3 of 30 stages cleared");
    Tap("btnNext");
    EXPECT_EQ(TextOf("worldNameText"), "???");
    // The undiscovered world is the last page, so there is no way further.
    EXPECT_FALSE(Find("btnNext"));
    Tap("btnPrevious");
    EXPECT_EQ(TextOf("worldNameText"), "Morvale");
}

TEST_F(HomePvELobbyTest, ChimerasAreStillShownAfterFreezing) {
    // Accepts any name and returns an empty object called "slime", so the test depends on neither
    // the chimera's real looks nor their assets.
    struct Looks : IBattleObjectProvider {
        bool CanHandle(std::string_view) const override { return true; }
        SceneObject* Provide(const std::string&) const override {
            return SceneObject::CreateDetached("slime", true);
        }
    };
    const auto factory = std::make_shared<BattleObjectFactory>();
    factory->AddProvider(std::make_unique<Looks>());
    Locator<BattleObjectFactory>::Set(factory);
    Show(ViewNames::PvEChimeraDetail, {.initData = 259});
    EXPECT_TRUE(Find("slime"));
    Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    UIManager::Instance()->Hide(ViewNames::Settings);
    // Freezing may remove the contents of a page, so the chimera has to be there again after the
    // return.
    EXPECT_TRUE(Find("slime"));
    Locator<BattleObjectFactory>::Set(nullptr);
}

} // namespace
