/*
 * Runs the whole matchmaking against a practice server, from a request on the home screen to the
 * battle's stage and the loading scene. Tests set the server's timing with "config" and make its
 * next answers fail with "faults", then drive the client through IPlayerStateClient and wait for
 * its states. Many of them also ask the server directly for its own view of the player, since both
 * sides have to agree after an abort or an error. Loading the home scene again stands for a
 * restart: the new matchmaking has to work out from the server's state where the player was. An
 * error lasts until PopError, so tests that go on after one call it first.
 */
#include "matchmaking/MatchMakingListener.h"

#include "../battle/net/Idler.h"
#include "../store/PracticeStoreTest.h"
#include "ProjectFiles.h"

#include "app/Installation.h"
#include "app/Main.h"
#include "app/kit/Locator.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/CardBattleStage.h"
#include "config/SceneNames.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"
#include "engine/data/Date.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "home/HomeMatchToasts.h"
#include "localization/LocalizationManager.h"
#include "matchmaking/views/SandboxTeams.h"
#include "models/LocalPlayerProfile.h"
#include "models/modes/ColiseumData.h"
#include "store/ServerEvents.h"
#include "store/actions/MatchActions.h"
#include "store/actions/ModeActions.h"
#include "store/actions/StoreActions.h"
#include "store/actions/TeamActions.h"
#include "ui/framework/UIManager.h"

#include <gmock/gmock.h>

#include <fstream>
#include <iterator>

namespace {

using enum MatchMakingStateType;
using testing::HasSubstr;
using Mode = MMRequest::MatchMode;

/// Mila is on the home screen, and the matchmaking uses a practice server. The server's events may arrive
/// before or after its responses.
class MatchMakingTest : public PracticeStoreTest {
protected:
    // The order matters: GoHome starts the matchmaking, so the scenes, the remote configuration
    // and the event connection have to exist before it. The scenes get empty builders, because the
    // tests only look at which one is active. An opponent is found after 0.05 seconds unless a
    // test configures another delay.
    void SetUp() override {
        Installation::Open();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        server.Command("config", R"({"battles": {"seconds": {"opponent": 0.05}}})");
        for (const char* scene : {SceneNames::Home, SceneNames::Loading}) Scenes::Add(scene, [] {});
        Finish(StoreActions::GetRemoteConfig(server.Address() + "/content/vexo-app-config-base-dev.json"));
        ServerEvents::Instance()->Connect();
        GoHome();
    }

    void TearDown() override {
        Frame::Shutdown();
        Layout::ClearCache();
        Clock::UseDeviceTime();
    }

    // Also serves as the restart after a crash. The frame lets the scene change happen before the
    // new home scene's listener is registered as the client, so later calls to Client() don't
    // reach the previous one.
    static void GoHome() {
        Scenes::Load(SceneNames::Home);
        Frame::Run();
        Locator<IPlayerStateClient>::Set(Ref<IPlayerStateClient>(MatchMakingListener::Instance()));
    }
    static IPlayerStateClient& Client() { return *Locator<IPlayerStateClient>::Instance(); }
    // Client() is looked up again for every check, because a scene change replaces the instance
    // behind it.
    static bool Reaches(MatchMakingStateType state) {
        return RunUntil([=] { return Client().GetStateType() == state; });
    }
    /// Waits for the scene instead of the state Ready, since loading the scene destroys the matchmaking.
    static bool EntersBattle() {
        return RunUntil([] { return Scenes::GetActiveName() == SceneNames::Loading; });
    }
    // The pointer is empty if the current stage isn't of this type, so tests can also use it to
    // check the kind of battle.
    template <class Stage>
    static std::shared_ptr<Stage> GetStage() {
        return LocalPlayerProfile::Instance()->GetCardBattleStage<Stage>();
    }
    /// Connects to the battle server with the developers' CustomQueuingView.
    bool OpensOwnLine() const {
        const Ref<BaseUIView> screen = UIManager::Instance()->Show("Home/CustomQueuing");
        screen->GetComponentInChildren<InputField>()->SetText(
            "ip = ws" + server.Address().substr(4) +
            "/battle\ngameToken = " + State().GetLoginData()->gameToken);
        Scenes::Find("startButton")->GetComponent<Button>()->Click();
        return RunUntil([] { return BattleConnectorV2::Instance()->IsAuthorized(); });
    }
    /// Signs Otto in on a client of his own, and returns his token.
    std::string SignInOtto() const {
        server.Command("config", R"({"accounts": {"accounts": [{"id": "account-1", "player": ")" + otto +
                                     R"(", "email": "player@practice.test", "password": "practice"}]}})");
        return server.SignIn();
    }
    // Asks the server in a request of its own instead of reading the client's store, so the result
    // is what the server believes even if the client hasn't noticed it yet.
    std::string GetServersState() const {
        const std::string token = "Authorization: Bearer " + State().GetLoginData()->gameToken + "\r\n";
        return Json::Parse(server.Ask("/v1/players/me/states", "", token).body)["state"].Text();
    }
};

TEST_F(MatchMakingTest, EntersABattleAndReturnsAfterACrash) {
    ASSERT_TRUE(Reaches(Idle));
    Client().RequesteMatch({.matchMode = Mode::PvP, .teamID = 1});
    // The state changes within the call, before any frame has run, so a second request can't slip
    // in before the first is sent.
    EXPECT_EQ(Client().GetStateType(), Requesting);
    ASSERT_TRUE(Reaches(Ready));
    // The shared pointer keeps the first stage alive after it has been replaced, so that its uuid
    // can be compared with that of the resumed battle.
    const auto first = GetStage<PvPBattleStage>();
    ASSERT_TRUE(first);
    EXPECT_EQ(first->battleGameInfo->firstClientId, mila);
    EXPECT_EQ(first->fighters.size(), 6u);
    ASSERT_TRUE(BattleConnectorV2::Instance()->PeekBinary()) << "the battle's processor needs the frame";
    ASSERT_TRUE(EntersBattle());

    // Replaces the battle's stage by the home stage, as after a restart. Otherwise the checks
    // below would find the old stage and pass without anything having been resumed.
    LocalPlayerProfile::Instance()->PushHomeStage();
    GoHome();
    ASSERT_TRUE(EntersBattle()) << Client().GetLastError();
    EXPECT_EQ(GetStage<PvPBattleStage>()->battleGameInfo->uuid, first->battleGameInfo->uuid);
}

TEST_F(MatchMakingTest, EntersAPvEStageAndReturnsAfterACrash) {
    ASSERT_TRUE(Reaches(Idle));
    Client().RequesteMatch({.matchMode = Mode::PvE, .teamID = 1, .stageID = 1});
    ASSERT_TRUE(EntersBattle());
    ASSERT_TRUE(GetStage<PvEBattleStage>());
    EXPECT_EQ(GetStage<PvEBattleStage>()->battleGameInfo->battleType, BattleType::PvE);
    EXPECT_EQ(GetStage<PvEBattleStage>()->request->teamID, 1);

    // After a crash, the client returns to the same stage and still knows the mode.
    LocalPlayerProfile::Instance()->PushHomeStage();
    GoHome();
    ASSERT_TRUE(EntersBattle()) << Client().GetLastError();
    // The home stage held no request, so this one was rebuilt from the server's answer. Both the
    // mode and the stage ID have to be in it.
    const auto& request = GetStage<PvEBattleStage>()->request;
    ASSERT_TRUE(request);
    EXPECT_EQ(request->matchMode, Mode::PvE);
    EXPECT_EQ(request->stageID, 1);
}

TEST_F(MatchMakingTest, ResumedTowerBattlesKeepTheirMode) {
    ASSERT_TRUE(Reaches(Idle));
    Client().RequesteMatch({.matchMode = Mode::Tower,
                            .teamID = 1,
                            .towerID = "lighthouse",
                            .floorIndex = 1,
                            .towerDifficulty = 1});
    ASSERT_TRUE(EntersBattle());
    LocalPlayerProfile::Instance()->PushHomeStage();
    GoHome();
    ASSERT_TRUE(EntersBattle()) << Client().GetLastError();
    // Tower battles share PvEBattleStage with ordinary PvE battles, so the stage's type alone
    // doesn't tell them apart and the mode has to survive the restart.
    EXPECT_EQ(GetStage<PvEBattleStage>()->request->matchMode, Mode::Tower);
}

TEST_F(MatchMakingTest, ColiseumBattlesCanBeResumed) {
    // A coliseum battle needs a session whose cursed step is solved, here with an empty selection.
    // Both actions have to finish before the ticket is requested.
    Finish(StoreActions::ColiseumCreateSession(1, ColiseumMode::normal));
    Finish(StoreActions::ColiseumSolveCursed({}));
    ASSERT_TRUE(Reaches(Idle));
    Client().RequesteMatch({.matchMode = Mode::Coliseum});
    ASSERT_TRUE(EntersBattle());
    const std::string uuid = GetStage<PvPBattleStage>()->battleGameInfo->uuid;
    LocalPlayerProfile::Instance()->PushHomeStage();
    GoHome();
    ASSERT_TRUE(EntersBattle()) << Client().GetLastError();
    EXPECT_EQ(GetStage<PvPBattleStage>()->battleGameInfo->uuid, uuid);
}

TEST_F(MatchMakingTest, PlayersCanReenterAQueueTheyLeft) {
    // With the default of 0.05 seconds, the opponent could join before the abort. 60 seconds keep
    // the player in the queue for as long as the test needs.
    server.Command("config", R"({"battles": {"seconds": {"opponent": 60}}})");
    // The second round shows that the first abort left neither a ticket on the server nor an old
    // request in the client.
    for (int i = 0; i < 2; i++) {
        ASSERT_TRUE(Reaches(Idle));
        Client().RequesteMatch({.matchMode = Mode::PvP, .teamID = 1});
        ASSERT_TRUE(Reaches(PvPLobby));
        EXPECT_EQ(GetServersState(), "queued");
        Client().OnAbortEnqueue();
        ASSERT_TRUE(Reaches(Idle));
        EXPECT_EQ(GetServersState(), "idle");
        EXPECT_EQ(Client().GetLastError(), "");
    }
}

TEST_F(MatchMakingTest, CancellingTooLateStillLeadsIntoTheBattle) {
    // Without a delay, the opponent is already there when the abort arrives. The server no longer
    // has a queue to leave, so the client must follow it into the battle instead of returning to
    // Idle.
    server.Command("config", R"({"battles": {"seconds": {"opponent": 0}}})");
    ASSERT_TRUE(Reaches(Idle));
    Client().RequesteMatch({.matchMode = Mode::PvP, .teamID = 1});
    ASSERT_TRUE(Reaches(PvPLobby));
    Client().OnAbortEnqueue();
    EXPECT_TRUE(EntersBattle());
}

TEST_F(MatchMakingTest, LeavesAQueueFromAnEarlierRun) {
    ASSERT_TRUE(Reaches(Idle));
    server.Command("config", R"({"battles": {"seconds": {"opponent": 60}}})");
    Client().RequesteMatch({.matchMode = Mode::PvP, .teamID = 1});
    ASSERT_TRUE(Reaches(PvPLobby));
    // The new matchmaking knows nothing of the ticket and finds the player queued on the server.
    // It leaves the queue through PvPExiting rather than waiting in a lobby nobody asked for.
    GoHome();
    EXPECT_TRUE(Reaches(PvPExiting));
    EXPECT_TRUE(Reaches(Idle));
    EXPECT_EQ(GetServersState(), "idle");
}

TEST_F(MatchMakingTest, EveryTicketFailureIsReportedAndCanBeRetried) {
    constexpr auto trouble = "Something went wrong on our side. Please try again in a moment.";
    // Each case pairs a fault with the technical cause, kept for diagnosis, and the message for
    // the player. A server's own error text is shown without its markup, so "No <b>team</b>"
    // becomes "No team". A failure without such a text gets a general message. The answers with
    // status 200 show that a successful status isn't enough: the body must also contain a usable
    // connection.
    const struct {
        const char* fault;
        const char* cause;
        const char* message;
    } cases[] = {
        {R"({"path": "/tickets", "do": "status", "status": 400, "body": {"_errorMessage": "No <b>team</b>"}})",
         "No team", "No team"},
        {R"({"path": "/tickets", "do": "status", "status": 500, "body": ""})", "HTTP 500", trouble},
        {R"({"path": "/tickets", "do": "nonsense"})", "", trouble},
        {R"({"path": "/tickets", "do": "status", "status": 200, "body": {"id": 7}})", "Invalid connectionIp",
         "The battle couldn't start. Please try again."},
        {R"({"path": "/tickets", "do": "status", "status": 200, "body": {}})", "Invalid answer", trouble},
        {R"({"path": "/tickets", "do": "status", "status": 200, "body": []})", "Invalid answer", trouble},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.fault);
        ASSERT_TRUE(Reaches(Idle));
        server.Command("faults", one.fault);
        Client().RequesteMatch({.matchMode = Mode::PvP, .teamID = 1});
        ASSERT_TRUE(Reaches(Error));
        const std::string& cause = MatchMakingListener::Instance()->GetLastCause();
        // An empty expected cause matches any text, so for the answer "nonsense" only the message
        // is checked.
        EXPECT_THAT(cause, HasSubstr(one.cause));
        EXPECT_EQ(Client().GetLastError(), one.message);
        Client().PopError();
    }
    // Each fault applied to one ticket request and is used up, so this request gets a real ticket.
    ASSERT_TRUE(Reaches(Idle));
    Client().RequesteMatch({.matchMode = Mode::PvP, .teamID = 1});
    EXPECT_TRUE(EntersBattle());
}

TEST_F(MatchMakingTest, RetriesWhileTheServerIsUnavailable) {
    ASSERT_TRUE(Reaches(Idle));
    // The first three ticket requests fail with 503 and the fourth succeeds. Unlike the status 500
    // above, a 503 must not end in an error, so the state that follows RequestingCampain has to be
    // JoinGame.
    server.Command("faults", R"({"path": "/tickets", "do": "status", "status": 503, "times": 3})");
    Client().RequesteMatch({.matchMode = Mode::PvE, .teamID = 1, .stageID = 1});
    EXPECT_TRUE(RunUntil([] {
        Frame::Run(0.5); // retries are several seconds apart
        return Client().GetStateType() != RequestingCampain;
    }));
    EXPECT_EQ(Client().GetStateType(), JoinGame);
}

TEST_F(MatchMakingTest, ARefusedTokenIsReported) {
    struct Home : Object {
        int refusals = 0;
    } home;
    // The signal is bound to a local object that counts the calls. Exactly one is expected, so
    // that a refused token isn't reported again by each further request.
    SignalHub::Bind<UnauthorizedErrorSignal>(&home, [&] { home.refusals++; });
    server.Command("faults", R"({"path": "/me/states", "do": "status", "status": 401})");
    ASSERT_TRUE(Reaches(Error));
    EXPECT_EQ(home.refusals, 1);
}

TEST_F(MatchMakingTest, RecoversFromLostConnections) {
    server.Command("config", R"({"battles": {"seconds": {"opponent": 60}}})");
    ASSERT_TRUE(Reaches(Idle));
    Client().RequesteMatch({.matchMode = Mode::PvP, .teamID = 1});
    ASSERT_TRUE(Reaches(PvPLobby));
    ASSERT_TRUE(RunUntil([] { return BattleConnectorV2::Instance()->IsAuthorized(); }));
    // Closing the connection in the queue isn't reported as an error. The client goes back to
    // Idle, and the ticket must be gone from the server as well, or the next request would find
    // the player still queued.
    server.Command("disconnect", R"({"path": "/battle"})");
    ASSERT_TRUE(Reaches(Idle));
    EXPECT_EQ(GetServersState(), "idle");

    server.Command("faults",
                   R"({"path": "/me/states", "do": "status"})"); // the next such request is sent in the queue
    Client().RequesteMatch({.matchMode = Mode::PvP, .teamID = 1});
    ASSERT_TRUE(Reaches(Error));
    // In the state Error, a new request is refused and its cause replaces the earlier one. The
    // matchmaking stays there, so PopError is still needed before Idle can be reached.
    Client().RequesteMatch({.matchMode = Mode::PvP, .teamID = 1});
    EXPECT_EQ(MatchMakingListener::Instance()->GetLastCause(), "Invalid action.");
    Client().PopError();
    ASSERT_TRUE(Reaches(Idle));

    // The ticket request succeeds and only the battle connection is closed. The server therefore
    // still holds the battle, and after PopError the client enters it without a second request.
    server.Command("faults", R"({"path": "/battle", "do": "close"})");
    Client().RequesteMatch({.matchMode = Mode::PvE, .teamID = 1, .stageID = 1});
    ASSERT_TRUE(Reaches(Error));
    EXPECT_EQ(Client().GetLastError(), "We couldn't reach the server. Please try again.");
    Client().PopError();
    EXPECT_TRUE(EntersBattle()) << "the ticket is still valid";
}

TEST_F(MatchMakingTest, DisconnectsFromASilentBattleServer) {
    server.Command("config", R"({"battles": {"seconds": {"opponent": 60}}})");
    // The test clock starts at the current time, so times already taken from the device's clock
    // stay comparable. TearDown switches back.
    Clock::UseTestTime(Clock::UtcMilliseconds());
    ASSERT_TRUE(Reaches(Idle));
    Client().RequesteMatch({.matchMode = Mode::PvP, .teamID = 1});
    ASSERT_TRUE(RunUntil([] { return BattleConnectorV2::Instance()->IsAuthorized(); }));
    // The connection stays open but no longer carries data, so no close event tells the client
    // about it. It has to notice the silence itself, even while it is leaving the queue.
    server.Command("silence", R"({"path": "/battle"})");
    Client().OnAbortEnqueue();
    EXPECT_TRUE(RunUntil([] {
        Frame::Run(0.1);
        return Client().GetStateType() == Error;
    }));
    EXPECT_EQ(Client().GetLastError(), "We couldn't reach the server. Please try again.");
    Client().PopError();
    EXPECT_TRUE(Reaches(Idle));
}

TEST_F(MatchMakingTest, KeepsTheConnectionOfTheCustomQueuingView) {
    // No opponent joins during this test, so the view keeps waiting and needs its connection.
    server.Command("config", R"({"battles": {"seconds": {"opponent": 60}}})");
    ASSERT_TRUE(Reaches(Idle));
    Clock::UseTestTime(Clock::UtcMilliseconds()); // otherwise the error state might end by itself
    // Watching an unknown player fails at once. The matchmaking then rests in Error and doesn't
    // poll the server while the test creates a ticket for the view.
    Client().RequestWatchFriendPvP("nobody");
    ASSERT_EQ(Client().GetStateType(), Error) << "otherwise matchmaking would use the ticket";
    Finish(StoreActions::QueuePvP(1));
    ASSERT_TRUE(OpensOwnLine());
    Client().PopError();
    // Twenty frames of 0.1 seconds give the matchmaking two seconds in which it could take over or
    // close the connection. It has to stay in None as long as the view is shown, and Idle follows
    // once the view is hidden.
    for (int i = 0; i < 20; i++) Frame::Run(0.1);
    EXPECT_EQ(Client().GetStateType(), None);
    EXPECT_TRUE(BattleConnectorV2::Instance()->IsAuthorized());
    UIManager::Instance()->Hide("Home/CustomQueuing");
    EXPECT_TRUE(Reaches(Idle));
}

TEST_F(MatchMakingTest, CustomQueuingViewEntersABattle) {
    Scenes::Load(SceneNames::Loading); // in this scene, no matchmaking uses the ticket
    Frame::Run();
    Finish(StoreActions::QueuePvP(1));
    ASSERT_TRUE(OpensOwnLine());
    EXPECT_TRUE(RunUntil([] { return GetStage<PvPBattleStage>() != nullptr; }));
}

TEST_F(MatchMakingTest, BansAreReportedAndEnd) {
    // The server's time is recorded first, since the ban's end is given as a time in seconds and
    // needs a clock to compare with. The ban lasts two seconds from here.
    Main::RecordServerTime(Date::Now().Seconds());
    LocalPlayerProfile::Instance()->SetDeviceBanSecExpired(Date::Now().Seconds() + 2);
    ASSERT_TRUE(Reaches(Banned));
    Client().PopError();
    // During a ban, a request isn't sent but ends in Error within the call, with the remaining
    // time in its message. After PopError, the client is back in Banned and not in Idle.
    Client().RequesteMatch({.matchMode = Mode::PvP, .teamID = 1});
    ASSERT_EQ(Client().GetStateType(), Error);
    EXPECT_THAT(Client().GetLastError(), HasSubstr("You can battle again in"));
    Client().PopError();
    ASSERT_TRUE(Reaches(Banned));
    EXPECT_TRUE(RunUntil([] {
        Client().PopError(); // as the arena's button does
        return Client().GetStateType() == Idle;
    }));
}

TEST_F(MatchMakingTest, FriendsBattlesCanBeWatched) {
    const std::string token = SignInOtto();
    // Otto's ticket is requested directly from the server, since the client's singletons belong to
    // Mila. The Idler then holds his battle connection, and waiting for round 1 makes sure that
    // there is a running battle to watch.
    server.Ask("/v1/players/me/matches/pvp/tickets", R"({"teamID": 1, "artifactID": null})",
               "Authorization: Bearer " + token + "\r\n");
    const Idler player("ws" + server.Address().substr(4) + "/battle", otto, token);
    ASSERT_TRUE(RunUntil([&] { return player.GetRound() == 1; }));

    ASSERT_TRUE(Reaches(Idle));
    // The client hasn't loaded any friend's state yet, so Otto counts as offline although he is in
    // a battle. ForceCheckFriendStates loads the states without waiting for the next regular
    // check.
    EXPECT_FALSE(Client().IsPlayerOnline(otto));
    Client().ForceCheckFriendStates();
    ASSERT_TRUE(RunUntil([] { return Client().IsPlayerInPvPBattle(otto); }));
    EXPECT_FALSE(Client().IsPlayerAvailable(otto));
    Client().RequestWatchFriendPvP(otto);
    ASSERT_TRUE(EntersBattle());
    // Otto's ID as the first client shows that this is his battle, and watchedFriend marks the
    // stage as watched rather than played.
    EXPECT_EQ(GetStage<PvPBattleStage>()->battleGameInfo->firstClientId, otto);
    EXPECT_EQ(GetStage<PvPBattleStage>()->watchedFriend, otto);
    GoHome();
    EXPECT_TRUE(Reaches(RequestingWatchFriendPvP));
    EXPECT_TRUE(EntersBattle()) << "watching continues after a crash";
}

/// Mila challenges Otto, who is signed in on a client of his own.
TEST_F(MatchMakingTest, ChallengesEndInABattleOrAMessage) {
    LocalPlayerProfile::Instance()->SetDefaultTeam("1");
    SceneObject::Create("toasts")->AddComponent<HomeMatchToasts>();
    const std::string token = SignInOtto();
    // The popup shows one of these two objects depending on its step, so it is closed only when
    // both are gone.
    const auto isOpen = [] { return Scenes::Find("challengeButton") || Scenes::Find("levelSelector"); };
    const auto answer = [&](bool isAccepted) {
        const Json wish{{"isAccept", isAccepted}, {"teamID", 1}, {"artifactID", nullptr}};
        server.Ask("/v1/players/me/challenge/confirm", wish.ToText(),
                   "Authorization: Bearer " + token + "\r\n");
    };
    // A toast of nullptr marks the case that ends in a battle. It has to come last, because the
    // loop stops there, and the battle is checked after it.
    const struct {
        const char* name;
        std::function<void()> end;
        const char* toast;
    } cases[] = {
        {"declined", [&] { answer(false); }, "Your challenge wasn't accepted."},
        {"unanswered", [] {}, "Your challenge wasn't accepted."},
        {"withdrawn",
         [] {
             // Meanwhile, a link opens another page, before the cancel button is shown.
             UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
             Frame::Run(0.01);
             UIManager::Instance()->Hide(ViewNames::Settings);
             ASSERT_TRUE(RunUntil([] { return Scenes::Find("cancelButton"); }));
             Scenes::Find("cancelButton")->GetComponent<Button>()->Click();
         },
         ""},
        {"accepted", [&] { answer(true); }, nullptr},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        ASSERT_TRUE(Reaches(Idle));
        UIManager::Instance()->HideAll(LayerType::Toast, true);
        // In the unanswered case, the challenge expires on the server after 0.3 seconds. The
        // others get 30 seconds, so that they end by the answer or the withdrawal and not by the
        // timeout.
        const bool isPatient = one.name != std::string("unanswered");
        server.Command("config",
                       Json{{"battles", {{"seconds", {{"challenge", isPatient ? 30 : 0.3}}}}}}.ToText());
        UIManager::Instance()->Show(ViewNames::ChallengeFriendPopup,
                                    {.initData = otto, .tapFaderToClose = false});
        Scenes::Find("challengeButton")->GetComponent<Button>()->Click();
        EXPECT_FALSE(Scenes::Find("challengeButton"));
        // An answer or a withdrawal needs an existing challenge, so the server has to know it
        // before the case goes on.
        ASSERT_TRUE(RunUntil([&] { return GetServersState() == "challenging"; }));
        one.end();
        if (!one.toast) break;
        EXPECT_TRUE(RunUntil([&] { return !isOpen(); }));
        EXPECT_TRUE(Reaches(Idle));
        EXPECT_EQ(GetServersState(), "idle");
        const SceneObject* toast = Scenes::Find("Toast");
        // A missing toast counts as an empty text. The withdrawn case expects just that, since the
        // player needs no notice of an own decision.
        EXPECT_EQ(toast ? toast->GetComponentInChildren<Label>()->GetText() : "", one.toast);
    }
    // Otto accepted in the last case, so his side of the battle connects now. Either player may be
    // the first client, which is why the order isn't checked.
    const Idler player("ws" + server.Address().substr(4) + "/battle", otto, token, "challenge");
    ASSERT_TRUE(EntersBattle()) << Client().GetLastError();
    const BattleGameInfo& battle = *GetStage<PvPBattleStage>()->battleGameInfo;
    EXPECT_THAT((std::vector{battle.firstClientId, battle.secondClientId}),
                testing::UnorderedElementsAre(mila, otto));
}

TEST_F(MatchMakingTest, MockTowersAreFoughtInTheSandbox) {
    ASSERT_TRUE(Reaches(Idle));
    Finish(StoreActions::GetPlayerTeams(20));
    std::ifstream table(ProjectFile("tools/practice-server/data/mock-towers.json"));
    const auto towers = MockTower::ReadList(std::string(std::istreambuf_iterator<char>(table), {}));
    ASSERT_EQ(towers.size(), 1u);
    // The tower's teams are built in a task, so frames have to run until it is done before the
    // result can be read.
    const Task<Json> building = SandboxTeams::CreateMockTowerQueueData("1", towers[0], 1.5f);
    ASSERT_TRUE(RunUntil([&] { return building.IsDone(); }));
    const Json teams = building.GetResult();
    const Json &strong = teams["bot_team"][std::size_t(0)],
               weak = SandboxTeams::CreateTowerBotTeamData(towers[0], 0.5f);
    EXPECT_EQ(strong["owner"].Text(), "tower-1");
    for (const std::size_t i : {0, 1, 2}) {
        const Json& one = strong["fighters"][i];
        // Strong and weak come from the same tower with the factors 1.5 and 0.5. The hit points
        // differ by 3/2 and not by 3, so 200 for the weak fighter require 300 for the strong one.
        // A factor below 1 must therefore not weaken the fighters in proportion.
        EXPECT_EQ(one["fighter_id"].Integer(), static_cast<int>(i));
        EXPECT_EQ(one["base_stats"]["hp"].Integer(),
                  weak["fighters"][i]["base_stats"]["hp"].Integer() * 3 / 2);
        EXPECT_EQ(one["parts"].Items().size(), 4u);
    }
    // Sandbox battles take the teams from the payload and send them to the given host, so the
    // request needs no team ID.
    Client().RequesteMatch({.matchMode = Mode::Sandbox,
                            .sandboxHost = server.Address() + "/rpc/matchmaking/sandbox",
                            .sandboxPayload = teams.ToText()});
    ASSERT_TRUE(EntersBattle()) << Client().GetLastError();
    EXPECT_EQ(LocalPlayerProfile::Instance()
                  ->GetCardBattleStage<CardBattleStage>()
                  ->battleGameInfo->fighters.size(),
              6u);
}

/// The challenge's outcome arrives in the player's state, so the response's text doesn't matter.
TEST_F(MatchMakingTest, AnySuccessfulAnswerConfirmsAChallenge) {
    for (const Json& word : {Json(true), Json("OK")}) {
        ASSERT_TRUE(Reaches(Idle));
        const Json answer{{"path", "/me/challenge"}, {"do", "status"}, {"status", 200}, {"body", word}};
        server.Command("faults", answer.ToText()); // so the server doesn't create the challenge
        Client().RequesteMatch({.matchMode = Mode::Challenge, .teamID = 1, .challengee = otto});
        ASSERT_TRUE(Reaches(Error));
        // The server never created the challenge and reports no pending one. That the client ends
        // with this cause shows that it accepted the answer and went on to poll the state. A
        // rejected answer would have left a different cause.
        EXPECT_EQ(MatchMakingListener::Instance()->GetLastCause(), "Request Timeout") << word.ToText();
        Client().PopError();
    }
}

/// Challenges are reported by server events as well as by responses.
TEST_F(MatchMakingTest, ChallengesFromFriendsAreAnsweredOnce) {
    LocalPlayerProfile::Instance()->SetDefaultTeam("1");
    const auto find = [](const char* id) { return Scenes::Find(id)->GetComponent<Button>(); };
    const Json challenge{{"state", "challenged"}, {"data", {{"friendID", otto}, {"artifactLevel", 3}}}};
    for (const char* answer : {"buttonReject", "buttonAccept"}) {
        ASSERT_TRUE(Reaches(Idle));
        const bool isWhole = answer == std::string("buttonAccept"); // if not, the client requests the rest
        // The faked state has to last for a fixed number of requests. An event without data makes
        // the client ask for the rest, which takes one more: three requests instead of two. After
        // these, the server's real state, idle, is seen again.
        const Json again{{"path", "/me/states"},
                         {"times", isWhole ? 2 : 3},
                         {"do", "status"},
                         {"status", 200},
                         {"body", challenge}};
        server.Command("faults", again.ToText());
        const Json event = isWhole ? challenge : Json{{"state", "challenged"}};
        // Injecting the event into the stream imitates a message from the server without creating
        // a challenge there.
        ServerEvents::Instance()->stream.Inject({.name = "state", .data = event.ToText()});
        ASSERT_TRUE(Reaches(ResponseChallenge));
        EXPECT_TRUE(find("buttonAccept")->IsInteractable()) << "even before the name is known";
        const auto getMessage = [] { return Scenes::Find("textMessage")->GetComponent<Label>()->GetText(); };
        if (answer == std::string("buttonReject")) { // Otto's name isn't loaded yet
            EXPECT_EQ(getMessage(), "A friend challenges you!");
        }
        ASSERT_TRUE(RunUntil([&] { return getMessage() == "Otto Quill challenges you!"; }));
        // The confirmation is refused, so the test also covers an answer that comes too late. The
        // client must return to Idle either way.
        server.Command("faults", R"({"path": "/challenge/confirm", "do": "status", "status": 400,
                                     "body": {"_errorMessage": "Too late"}})");
        find(answer)->Click();
        // After the click, the button is either gone or disabled, so a second click can't send
        // another answer.
        EXPECT_FALSE(Scenes::Find(answer) && find(answer)->IsInteractable());
        ASSERT_TRUE(Reaches(Idle));
        EXPECT_FALSE(Scenes::Find("textMessage"));
    }
    EXPECT_EQ(Scenes::Find("messageText")->GetComponent<Label>()->GetText(), "Too late");

    // No faked states are left this time. The event opens the challenge, but the next request
    // finds the player idle on the server, which closes it again with a toast.
    ServerEvents::Instance()->stream.Inject({.name = "state", .data = challenge.ToText()});
    ASSERT_TRUE(Reaches(ResponseChallenge));
    ASSERT_TRUE(Reaches(Idle)) << "the friend has withdrawn the challenge";
    EXPECT_EQ(Scenes::Find("Toast")->GetComponentInChildren<Label>()->GetText(), "The challenge is over.");
}

} // namespace
