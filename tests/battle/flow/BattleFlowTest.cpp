/*
 * Plays battles from end to end against a local practice server and breaks things on the way: the
 * connection, single messages, or the server's memory. The fixture signs in once, follows the
 * battle through events from the bus, and drives the game frame by frame with Until(). Commands to
 * the server set up a situation, and the checks compare its own view of the battle with what the
 * client shows. Tests therefore alternate between a command or an input and waiting for the phase,
 * popup or ending that must follow.
 */
#include "Hands.h"
#include "PracticeServer.h"
#include "SignIn.h"
#include "app/Installation.h"
#include "app/Main.h"
#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/flow/PlayerPhase.h"
#include "battle/hud/CardHandInfoListener.h"
#include "battle/hud/ReconnectPopup.h"
#include "battle/hud/cards/HandController.h"
#include "battle/net/BattleCards.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/IBattleDataProcessor.h"
#include "battle/presentation/CommonFighterFigure.h"
#include "config/AppFlags.h"
#include "config/EnvironmentConfig.h"
#include "config/SceneNames.h"
#include "config/Services.h"
#include "config/ViewNames.h"
#include "content/cards/BattleCardInfo.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/MainThread.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"
#include "engine/data/Json.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Label.h"
#include "matchmaking/MatchMakingListener.h"
#include "models/LocalPlayerProfile.h"
#include "ui/cards/CommonCard.h"
#include "ui/framework/UIManager.h"

#include <gmock/gmock.h>

#include <chrono>
#include <set>

namespace {

using enum PlayerPhase;
using Mode = MMRequest::MatchMode;
using Cards = std::set<std::string>;

/// Runs the whole game, from the sign-in into a battle. The server's seed gives the player bad luck.
class BattleFlowTest : public testing::Test, protected Hands {
protected:
    void SetUp() override {
        if (testing::UnitTest::GetInstance()->test_to_run_count() > 1)
            GTEST_SKIP() << "a process can sign in only once, so run each of these tests alone";
        // The rules must reach the server before a battle begins. The long limits for input and
        // loading keep a slow test from running into them, while the short ones spare it the wait
        // for other players.
        server.Command("config", R"({"battles": {"rules": {"seed": 7},
            "seconds": {"opponent": 0.05, "computer": 0.3, "input": 300, "loading": 300}}})");
        Services::SetServer(server.Address());
        // The remote configuration on that server has all other addresses.
        EnvironmentConfig::RemoteConfigUrl = server.Address() + "/content";
        Installation::Open();
        Clock::UseTestTime();
        Scenes::onLoaded.Add(&listener, [this](const std::string& scene) { Listen(scene); });
        // Comes last, because signing in already needs the server's address, the test clock and
        // the scene listener.
        SignIn("en");
    }
    void TearDown() override {
        // TearDown also runs after a skipped SetUp, when there is nothing to close.
        if (IsSkipped()) return;
        Frame::Shutdown();
        Preferences::DeleteAll();
        Layout::ClearCache();
        Resources::ClearFolders();
        Clock::UseDeviceTime();
        Services::SetServer("");
    }

    /// The BattleEventBus only works in the battle's scene, so the listeners are added whenever it opens.
    void Listen(const std::string& scene) {
        // Forgets the phase of the last scene with each new one, so that waiting for a phase can't
        // succeed with an old value.
        phase = Count;
        if (scene != SceneNames::CardBattle) return;
        using namespace BattleEventId;
        const auto listen = [&](auto event, auto handler) {
            BattleEventBus::AddListener(event, &listener, std::move(handler));
        };
        listen(OnPlayerPhaseChanged, [this](PlayerPhase now) { phase = now; });
        listen(OnShowingGameOver, [this] { ++endings; });
        // The event's number is one below the round on screen. The maximum is kept, so a round
        // that is received again doesn't lower it.
        listen(OnUpdateRoundIndex, [this](int finished) { shownRound = std::max(shownRound, finished + 1); });
        listen(OnStartCastingCards, [this](const TurnList& turns) {
            for (const auto& turn : turns) {
                // The set isn't cleared by a reconnect or a new scene, so a turn that is shown
                // again afterwards is noticed.
                const bool isNew = playedCards.insert(turn->cardTrackingInfo->uniqueId).second;
                EXPECT_TRUE(isNew) << "the card was played twice";
            }
        });
    }

    /// Runs the game until the condition is true. Returns false after this many game seconds.
    static bool Until(const std::function<bool()>& condition, double seconds = 60) {
        // Two limits apply: the caller's in game time, and two real minutes in case the frames get
        // stuck or very slow.
        const auto realEnd = std::chrono::steady_clock::now() + std::chrono::minutes(2);
        const double end = Clock::RealTime() + seconds;
        // The condition is checked before the first frame, so one that holds already returns at
        // once. Callers must first wait for a change if the old state would satisfy them.
        while (!condition()) {
            if (Clock::RealTime() > end || std::chrono::steady_clock::now() > realEnd) return false;
            Frame::Run(1.0 / 30);
            // Game time advances by a thirtieth of a second per pass, however fast that is, but
            // the server answers in real time. This short wait lets its messages arrive.
            MainThread::WaitForPost(0.002);
        }
        return true;
    }
    bool ReachesPhase(PlayerPhase wanted) const {
        // The phase is compared between frames only, so one that begins and ends within a single
        // frame goes unnoticed.
        return Until([&] { return phase == wanted; });
    }
    /// Whether the client reconnects, receives the round again, and reaches the player's input.
    bool ReceivesRoundAgain() const {
        // New data has to arrive first: the phase may still be Inputing from before the
        // disconnect, and waiting for it alone would prove nothing.
        const auto before = Battle().CurrentBattleData();
        return Until([&] { return Battle().CurrentBattleData() != before; }) && ReachesPhase(Inputing);
    }
    bool Enter(Mode mode) {
        const auto matches = MatchMakingListener::Instance();
        // The search of an earlier battle must have ended before a new one is requested.
        EXPECT_TRUE(Until([&] { return matches->GetStateType() == MatchMakingStateType::Idle; }));
        matches->RequesteMatch({.matchMode = mode, .teamID = 1, .stageID = 1});
        return ReachesPhase(Inputing);
    }

    static IBattleDataProcessor& Battle() { return *Locator<IBattleDataProcessor>::Instance(); }
    static ReconnectPopup* FindPopup() {
        const BaseUIView* view = UIManager::Instance()->GetCurrentView();
        return view ? view->GetComponent<ReconnectPopup>() : nullptr;
    }

    static void PickCard() {
        const BattleCards& cards = Battle().GetCards();
        for (const CardDisableInfo& card : cards.GetHandCardStates(0)) {
            // Energy is checked apart from the card's own state, since a card can be enabled and
            // still too expensive. If no card can be played, nothing is dispatched.
            if (card.isDisable || cards.IsOutOfEnergy(card.cardUniqueId)) continue;
            return BattleEventBus::Dispatch(BattleEventId::OnTryPickCard, card.cardUniqueId);
        }
    }
    /// Presses "ready" until the server has accepted it.
    void SubmitReady() const {
        EXPECT_TRUE(Until([&] {
            // Any other phase counts as accepted. The press is repeated before each frame, so one
            // that came too early to have an effect doesn't matter.
            if (phase != Inputing) return true;
            BattleEventBus::Dispatch(BattleEventId::PlayerSubmitAction);
            return false;
        }));
    }

    /// Whether an error message is shown, and the player is home after closing it.
    static bool ShowsMessageThenHome() {
        // The message must come first; going home without one fails the check.
        return Until([] { return UIManager::Instance()->GetCurrentView(); }) && Until([] {
                   Press(Key::Escape);
                   return Main::IsInHome();
               });
    }

    void BreakConnection() const { server.Command("disconnect", R"({"path": "/battle"})"); }
    // The connection stays open but the server says nothing more, so the client has to notice by
    // its own timeout, unlike after BreakConnection().
    void SilenceServer() const { server.Command("silence", R"({"path": "/battle"})"); }
    void CommandBattle(const Json& command) const { server.Command("battle", command.ToText()); }
    static constexpr int sceneWon = IBattleDataProcessor::SceneWon;
    // Winner 0 is the player and 1 the opponent, which is also what a surrender leads to. sceneWon
    // finishes only the current scene of a PvE battle.
    void EndBattle(int winner) const { CommandBattle({{"do", "end"}, {"winner", winner}}); }
    Json GetServerBattle() const { return Json::Parse(server.Ask("/practice/battle").body); }

    Cards GetServerHand() const {
        const Json view = GetServerBattle();
        Cards hand;
        for (const Json& card : view["firstTeam"]["hand"].Items()) {
            // Empty places in the hand are listed as well and are skipped here.
            if (!card.IsNone()) hand.insert(card["uniqueId"].ToText());
        }
        return hand;
    }
    void ExpectServerHand() const {
        // The server is asked only once, so its hand mustn't change while the screen catches up.
        const Cards servers = GetServerHand();
        Cards shown;
        EXPECT_TRUE(Until(
            [&] {
                // Collected anew in each pass, because cards may still be on their way in or out.
                // It is declared outside so that the failure message can show the last attempt.
                shown.clear();
                // Includes the cards of fallen fighters, which are hidden.
                for (const HandController* hand : Scenes::FindComponents<HandController>()) {
                    for (const CommonCard* card : hand->GetComponentsInChildren<CommonCard>(true))
                        shown.insert(card->GetCardId());
                }
                return shown == servers;
            },
            5))
            << testing::PrintToString(shown) << " on screen, but the server has "
            << testing::PrintToString(servers);
    }

    // Members are created in this order and destroyed in reverse, so the data folder is there
    // before the server starts and until it has stopped.
    const TemporaryDataFolder folder;
    const PracticeServer server;
    Object listener;
    PlayerPhase phase = Count;
    int endings = 0;
    int shownRound = 0; ///< The highest so far
    Cards playedCards;  ///< All cards that were played so far
};

TEST_F(BattleFlowTest, ContinuesAfterADisconnectInAnyPhase) {
    ASSERT_TRUE(Enter(Mode::PvP));
    // Both hands were dealt from full decks.
    const std::size_t left = GetServerBattle()["firstTeam"]["deck"].Count() - GetServerHand().size();
    // One number fits the labels of both sides, since both have drawn equally many cards.
    for (const CardHandInfoListener* info : Scenes::FindComponents<CardHandInfoListener>())
        EXPECT_EQ(info->GetObject()->Find("secret")->GetComponent<Label>()->GetText(), std::to_string(left));
    int round = Battle().LastRoundIndex();
    // Each pass starts with the player's input and breaks the connection in another phase. Only
    // the first leaves the round open; the other four submit it, so the expected round grows by
    // one each time.
    for (const PlayerPhase where : {Inputing, Syncing, WaitingOpponent, Casting, None}) {
        SCOPED_TRACE(testing::Message() << "in phase " << static_cast<int>(where));
        PickCard();
        if (where != Inputing) SubmitReady();
        ASSERT_TRUE(ReachesPhase(where));
        BreakConnection();
        ASSERT_TRUE(Until([] { return FindPopup(); }));
        ASSERT_TRUE(ReceivesRoundAgain());
        if (where != Inputing) ++round;
        EXPECT_EQ(Battle().LastRoundIndex(), round);
        EXPECT_EQ(shownRound, round);
        EXPECT_EQ(GetServerBattle()["rounds"].Integer(), round);
        // The hand must match too, since a card picked before the disconnect may not come back or
        // vanish twice.
        ExpectServerHand();
    }
}

TEST_F(BattleFlowTest, EndsOnceIfItWasDecidedWhileDisconnected) {
    ASSERT_TRUE(Enter(Mode::PvP));
    // The menu is open when the battle ends, and the client has to close it.
    UIManager::Instance()->Show(ViewNames::Battle::InGameMenu, {.initData = true});
    BreakConnection();
    // The server decides the battle while the client can't hear it, so the result is only learned
    // after reconnecting.
    EndBattle(1);
    ASSERT_TRUE(Until([&] { return endings > 0; }));
    EXPECT_FALSE(UIManager::Instance()->GetCurrentView()) << "it would hide the result";
    // Later attempts to end the battle, spread over several frames, must not show the result
    // again.
    for (int i = 0; i < 5; ++i) {
        BattleEventBus::Dispatch(BattleEventId::OnAbortBattle);
        Frame::Run(0.1);
    }
    EXPECT_EQ(endings, 1);
}

TEST_F(BattleFlowTest, ShowsNoCaptchaAfterTheEnd) {
    ASSERT_TRUE(Enter(Mode::PvP));
    int captchas = 0;
    // Counts the captchas that were really shown, which is how the test knows later that the
    // second one has arrived.
    UIManager::onUIVisibleChanged.Add(&listener, [&](BaseLayerView*, BaseUIView* view, UIMotion motion) {
        const bool isCaptcha = view->GetViewProperty().Name == ViewNames::RotateCaptcha;
        if (isCaptcha && motion == UIMotion::Shown) ++captchas;
    });
    CommandBattle({{"do", "captcha"}});
    ASSERT_TRUE(Until([&] { return captchas == 1; }));
    CommandBattle({{"do", "captcha"}}); // This one arrives after the end of the battle.
    EndBattle(0);
    ASSERT_TRUE(Until([&] { return endings > 0; }));
    EXPECT_FALSE(UIManager::Instance()->GetCurrentView());
    // The late captcha does open, but it must be gone a frame later so that it doesn't cover the
    // result.
    ASSERT_TRUE(Until([&] { return captchas == 2; }));
    Frame::Run(0.1);
    EXPECT_FALSE(UIManager::Instance()->GetCurrentView());
}

TEST_F(BattleFlowTest, IsntReenteredAfterASurrender) {
    // Covers both ways in which the server may fail to confirm the surrender: a broken connection
    // and an open but silent one.
    for (const bool isDisconnected : {false, true}) {
        ASSERT_TRUE(Enter(Mode::PvP));
        if (isDisconnected) {
            BreakConnection();
            ASSERT_TRUE(Until([] { return FindPopup(); }));
        } else {
            SilenceServer();
        }
        BattleEventBus::Dispatch(BattleEventId::OnSurrenderBattle);
        ASSERT_TRUE(Until([] {
            // The dialog may appear at any time on the way home, so each pass looks for its button
            // and taps it.
            if (const SceneObject* confirm = Scenes::Find("confirm")) Tap(PlaceOf(*confirm));
            return Main::IsInHome();
        }));
        const auto matches = MatchMakingListener::Instance();
        // Being home isn't proof enough, because a search that is still running could lead back
        // into the battle. Only once it is idle does the next check mean something.
        ASSERT_TRUE(Until([&] { return matches->GetStateType() == MatchMakingStateType::Idle; }));
        EXPECT_TRUE(Main::IsInHome()) << "the player re-entered the battle";
        // The surrender has to reach the server even though the connection failed at that moment.
        EXPECT_EQ(GetServerBattle()["winner"].Integer(), 1);
    }
}

TEST_F(BattleFlowTest, IsReenteredIfLeftWhileDisconnected) {
    ASSERT_TRUE(Enter(Mode::PvP));
    BreakConnection();
    ASSERT_TRUE(Until([] { return FindPopup(); }));
    // Quitting here only leaves the battle and doesn't surrender it, so the server keeps it
    // running.
    FindPopup()->OnQuitBattle();
    ASSERT_TRUE(Until([] { return Main::IsInHome(); }));
    // Opening the home scene has reset the phase, so this Inputing can only come from the battle
    // that was entered again.
    ASSERT_TRUE(ReachesPhase(Inputing)) << "the battle is still running";
    EXPECT_EQ(endings, 0);
}

TEST_F(BattleFlowTest, TheNetworkWarningEndsWithTheBattle) {
    ASSERT_TRUE(Enter(Mode::PvP));
    // The server closes each new connection for a long time, so the client can't get back before
    // the battle has ended.
    server.Command("faults", R"({"path": "/battle", "do": "close", "times": 1000})");
    BreakConnection();
    ASSERT_TRUE(Until([] { return FindPopup(); }));
    FindPopup()->OnQuitBattle();
    ASSERT_TRUE(Until([] { return Main::IsInHome(); }));
    ASSERT_TRUE(Until([] { return AppFlags::LowNetworkDetected; })) << "the client keeps trying to reconnect";
    // The battle ends while the client is locked out, so it must find out by other means than the
    // battle's connection.
    EndBattle(1);
    const auto matches = MatchMakingListener::Instance();
    ASSERT_TRUE(Until([&] { return matches->GetStateType() == MatchMakingStateType::Idle; }));
    EXPECT_FALSE(AppFlags::LowNetworkDetected);
}

TEST_F(BattleFlowTest, DisconnectsFromASilentServer) {
    ASSERT_TRUE(Enter(Mode::PvE));
    SilenceServer();
    PickCard();
    const double begin = Clock::RealTime();
    // The picked card stays unanswered, yet the player must be able to submit before the timeout.
    ASSERT_TRUE(Until([] { return Battle().CanSubmitInput(); }));
    BattleEventBus::Dispatch(BattleEventId::PlayerSubmitAction);
    ASSERT_TRUE(Until([] { return FindPopup(); }));
    EXPECT_NEAR(Clock::RealTime() - begin, 20, 6) << "plus some seconds to close the connection";
    ASSERT_TRUE(ReceivesRoundAgain());
    ExpectServerHand();
    EXPECT_EQ(GetServerBattle()["rounds"].Integer(), 1)
        << "the card didn't reach the server, so 'ready' wasn't sent either";

    SilenceServer();
    BattleEventBus::Dispatch(BattleEventId::OnSurrenderBattle);
    // Six seconds are well below the timeout measured above, so a surrender can't be waiting for
    // it.
    EXPECT_TRUE(Until([&] { return endings > 0; }, 6));
}

/// If the round has no time limit, the server needn't send anything while the player thinks.
TEST_F(BattleFlowTest, HasNoTimeoutWhileThePlayerThinks) {
    ASSERT_TRUE(Enter(Mode::PvP));
    // This message makes the client forget the time limit of the round, which shows as -1.
    server.Command("say", R"({"path": "/battle", "text": "{\"message\": \"round_start_soon\"}"})");
    ASSERT_TRUE(Until([] { return Battle().ExpireInputTime() == -1; }));
    // 40 seconds are about twice the time after which a silent server is given up.
    EXPECT_FALSE(Until([] { return FindPopup(); }, 40));
    PickCard();
    // Picking a card makes the client expect an answer again. It arrives, so the timeout must not
    // stay active afterwards.
    EXPECT_FALSE(Until([] { return FindPopup(); }, 15));
}

TEST_F(BattleFlowTest, StaysReadyAfterReconnecting) {
    // The opponent now takes very long, so the round can't end while the client reconnects.
    server.Command("config", R"({"battles": {"seconds": {"computer": 300}}})");
    ASSERT_TRUE(Enter(Mode::PvP));
    SubmitReady();
    ASSERT_TRUE(ReachesPhase(WaitingOpponent));
    BreakConnection();
    ASSERT_TRUE(ReachesPhase(Syncing));
    // Leaves Syncing without naming the next phase, so that a wrong one fails the comparison
    // instead of being waited out. The player was ready and must not be asked for input again.
    ASSERT_TRUE(Until([&] { return phase != Syncing; }));
    EXPECT_EQ(phase, WaitingOpponent);
}

TEST_F(BattleFlowTest, GoesHomeIfTheServerLostTheRound) {
    ASSERT_TRUE(Enter(Mode::PvE));
    // The server forgets all battles, so the following submit refers to one it doesn't know.
    server.Command("reset", "{}");
    BattleEventBus::Dispatch(BattleEventId::PlayerSubmitAction);
    EXPECT_TRUE(ShowsMessageThenHome());
}

TEST_F(BattleFlowTest, GoesHomeIfTheServerLostTheStage) {
    ASSERT_TRUE(Enter(Mode::PvE));
    EndBattle(sceneWon);
    // Reset before the client asks for the next scene, so that its request can't be fulfilled.
    server.Command("reset", "{}");
    ASSERT_TRUE(ReachesPhase(RequestScene));
    EXPECT_TRUE(ShowsMessageThenHome());
}

TEST_F(BattleFlowTest, EndsWhenALateRewardArrives) {
    ASSERT_TRUE(Enter(Mode::PvE));
    int winner = -1;
    BattleEventBus::AddListener(BattleEventId::OnHasBattleResult, &listener,
                                [&](int team) { winner = team; });
    EndBattle(sceneWon);
    server.Command("reset", "{}"); // so that there is no next scene
    ASSERT_TRUE(ReachesPhase(RequestScene));
    // The reward arrives after the request for the next scene has begun, and it alone has to end
    // the battle with the player as winner.
    server.Command("say",
                   R"({"path": "/battle", "after": 0.1, "text": "{\"message\": \"pve_reward_item\"}"})");
    EXPECT_TRUE(Until([&] { return endings > 0; }));
    EXPECT_EQ(winner, 0);
    BreakConnection();
    // The battle is over, so a lost connection must no longer bring up a popup or a message.
    EXPECT_FALSE(Until([] { return UIManager::Instance()->GetCurrentView(); }, 30));
}

TEST_F(BattleFlowTest, WorksIfTheServerRepeatsNothing) {
    server.Command("config", R"({"battles": {"terse": true}})");
    Scenes::onLoaded.Add(&listener, [](const std::string& scene) { // requests the round a second time
        if (scene == SceneNames::Loading)
            BattleConnectorV2::Instance()->SendRequest(BattleRequestFactory::GetCurrentRoundLog());
    });
    ASSERT_TRUE(Enter(Mode::PvP));
    // The time limit must be known and in the future, although the server doesn't send it again.
    EXPECT_GT(Battle().ExpireInputTime(), Clock::UtcMilliseconds());
    EXPECT_EQ(Battle().GetActiveCardCount(0), static_cast<int>(GetServerHand().size()));
    EndBattle(0);
    ASSERT_TRUE(Until([] {
        if (const SceneObject* confirm = Scenes::Find("confirm")) Tap(PlaceOf(*confirm));
        return Main::IsInHome();
    }));

    int wave = -1;
    // Listeners on the bus end with their scene, so this one is added again for each battle scene.
    Scenes::onLoaded.Add(&listener, [&](const std::string& scene) {
        if (scene != SceneNames::CardBattle) return;
        BattleEventBus::AddListener(BattleEventId::SetPvEProcess, &listener,
                                    [&](const PvEProcessInfo& process) { wave = process.sceneIndex; });
    });
    ASSERT_TRUE(Enter(Mode::PvE));
    EXPECT_EQ(wave, 0);
    EndBattle(sceneWon);
    // The order matters: the phase is still Inputing from the first scene, so waiting for that
    // alone would succeed at once.
    ASSERT_TRUE(ReachesPhase(RequestScene) && ReachesPhase(Inputing));
    EXPECT_EQ(wave, 1);
}

TEST_F(BattleFlowTest, EachSceneHasItsOwnCards) {
    ASSERT_TRUE(Enter(Mode::PvE));
    auto& known = *Locator<CardRegistry>::Instance();
    const std::string card =
        known.GetEncodedCardId(Battle().GetCards().GetHandCardStates(0).front().cardUniqueId);
    for (const int wave : {1, 2}) {
        // Gives a card of the old scene a second id that the next scene can't know. If Find()
        // still succeeds there, the registry wasn't emptied in between.
        known.RegisterCard(1, card, "of the last wave");
        EndBattle(sceneWon);
        ASSERT_TRUE(ReachesPhase(RequestScene));
        // Only the first change of scene happens with a broken connection, so both ways into the
        // next scene are covered.
        if (wave == 1) BreakConnection();
        ASSERT_TRUE(ReachesPhase(Syncing));
        ASSERT_TRUE(ReachesPhase(Inputing));
        EXPECT_EQ(GetServerBattle()["scene"].Integer(), wave);
        EXPECT_FALSE(BattleCards::Find("of the last wave"));
        // Figures left over from the last scene would raise this number.
        EXPECT_EQ(Scenes::FindComponents<CommonFighterFigure>().size(), 6u);
        ExpectServerHand();
    }
    EXPECT_EQ(playedCards, Cards()) << "no card was played";
}

TEST_F(BattleFlowTest, SurrendersBetweenScenes) {
    ASSERT_TRUE(Enter(Mode::PvE));
    EndBattle(sceneWon);
    ASSERT_TRUE(ReachesPhase(RequestScene));
    // There is no running round at this moment, but the surrender must still reach the server and
    // end the whole battle.
    BattleEventBus::Dispatch(BattleEventId::OnSurrenderBattle);
    ASSERT_TRUE(Until([&] { return endings > 0; }));
    EXPECT_EQ(GetServerBattle()["winner"].Integer(), 1);
}

TEST_F(BattleFlowTest, SurrendersRightAfterASceneWasWon) {
    ASSERT_TRUE(Enter(Mode::PvE));
    EndBattle(sceneWon);
    // The client doesn't know yet that the scene was won.
    BattleEventBus::Dispatch(BattleEventId::OnSurrenderBattle);
    ASSERT_TRUE(Until([&] { return endings > 0; }));
    EXPECT_EQ(GetServerBattle()["winner"].Integer(), 1);
}

TEST_F(BattleFlowTest, ReportsALostBattleOnce) {
    ASSERT_TRUE(Enter(Mode::PvE));
    server.Command("reset", "{}");
    BreakConnection();
    // The reconnect popup comes first and is not the message meant here.
    ASSERT_TRUE(Until([] { return UIManager::Instance()->GetCurrentView() && !FindPopup(); }));
    const BaseUIView* word = UIManager::Instance()->GetCurrentView();
    // For a minute the same view has to stay in front, so neither a second message nor a new popup
    // may replace it.
    EXPECT_FALSE(Until([&] { return UIManager::Instance()->GetCurrentView() != word; }));
    Press(Key::Escape);
    EXPECT_TRUE(Until([] { return Main::IsInHome(); }, 10));
}

TEST_F(BattleFlowTest, IsReenteredAfterARestart) {
    ASSERT_TRUE(Enter(Mode::PvP));
    PickCard();
    // The server must know of the card before the game stops, or the hands couldn't agree after
    // the restart.
    ASSERT_TRUE(Until([] { return !Battle().OwesAnswer(); }));
    Frame::Shutdown();
    // Without this, the wait below would succeed with the phase from before the shutdown, since it
    // is checked before the first frame.
    phase = Count;
    Scenes::Start(SceneNames::Splash);
    ASSERT_TRUE(ReachesPhase(Inputing));
    ExpectServerHand();
}

TEST_F(BattleFlowTest, RequestsLostMessagesAgain) {
    ASSERT_TRUE(Enter(Mode::PvE));
    for (const int wave : {1, 2}) {
        const BattleCards& cards = Battle().GetCards();
        // A copy, because the hand changes with the first card, while both indexes must keep
        // naming the same cards.
        const auto hand = cards.GetHandCardStates(0);
        // Both cards have to be affordable, or picking them would have no effect and leave nothing
        // to answer.
        CommandBattle({{"do", "energy"}});
        for (const int card : {0, 1})
            ASSERT_TRUE(Until([&] { return !cards.IsOutOfEnergy(hand[card].cardUniqueId); }));
        // The server leaves out a message, so the client sees a gap and must ask for what it
        // missed before it can settle both cards.
        CommandBattle({{"do", "skip"}});
        for (const int card : {0, 1}) {
            BattleEventBus::Dispatch(BattleEventId::OnTryPickCard, hand[card].cardUniqueId);
            ASSERT_TRUE(Until([] { return !Battle().OwesAnswer(); })) << "in scene " << wave;
        }
        ExpectServerHand();
        EndBattle(sceneWon);
        ASSERT_TRUE(ReachesPhase(RequestScene) && ReachesPhase(Inputing));
    }

    CommandBattle({{"do", "skip"}});
    // The message that was skipped is the ending itself, so the client can only learn of it by
    // asking.
    EndBattle(0);
    BattleEventBus::Dispatch(BattleEventId::PlayerSubmitAction);
    EXPECT_TRUE(Until([&] { return endings > 0; })) << "no later message reveals the gap";
}

TEST_F(BattleFlowTest, SendsInputsOneAfterAnother) {
    ASSERT_TRUE(Enter(Mode::PvP));
    const auto hand = Battle().GetCards().GetHandCardStates(0);
    PickCard();
    const std::vector<std::string> dismissed = {hand.back().cardUniqueId};
    // Dispatched without waiting for the answer to the first card, so the client has to queue it.
    // Two cards must then be missing: the one played and the last one, which is dismissed.
    BattleEventBus::Dispatch(BattleEventId::OnSubmitDissmissCards, dismissed);
    EXPECT_TRUE(Until([&] { return GetServerHand().size() == hand.size() - 2; }, 20));
}

TEST_F(BattleFlowTest, ShowsAllCurseDamageAtAnySpeed) {
    ASSERT_TRUE(Enter(Mode::PvP));
    DamageList curse;
    std::map<std::string, int> health;
    BattleEventBus::AddListener(BattleEventId::OnTriggerOverdueGameRush, &listener,
                                [&](const DamageList& damages) { curse = damages; });
    BattleEventBus::AddListener(BattleEventId::OnSetVexoHP, &listener, [&](const FighterHpInfo& info) {
        // Only changes during the curse count. Later values replace earlier ones, so what remains
        // is the health that each fighter was last shown with.
        if (phase == BloodmoonCurse) health[info.vexoId] = info.hp;
    });
    CommandBattle({{"do", "rush"}});
    // Slows the game down before the round is played, so that the curse has to show all its damage
    // at half speed.
    Clock::SetScale(0.5);
    SubmitReady();
    ASSERT_TRUE(ReachesPhase(BloodmoonCurse));
    ASSERT_TRUE(ReachesPhase(None));
    ASSERT_FALSE(curse.empty());
    for (const DamageInfo& damage : curse) EXPECT_EQ(health[std::to_string(damage.targetId)], damage.newHp);
}

/// A recording that was cut off has no result.
TEST_F(BattleFlowTest, OnlyCompleteRecordingsShowAResult) {
    ASSERT_TRUE(Enter(Mode::PvP));
    SubmitReady();
    ASSERT_TRUE(ReachesPhase(Casting) || phase == None);
    ASSERT_TRUE(ReachesPhase(Inputing));
    EndBattle(0);
    ASSERT_TRUE(Until([&] { return endings > 0; }));
    const std::string recording = server.Ask("/content/battle-logs/" + GetServerBattle()["uuid"].Text()).body;
    const auto profile = LocalPlayerProfile::Instance();
    const auto played = profile->GetCardBattleStage<CardBattleStage>();
    for (const bool isWhole : {false, true}) {
        endings = 0;
        // The replay plays the same cards again, which would otherwise be reported as played
        // twice.
        playedCards.clear();
        profile->PushCardBattleStage(std::make_shared<CardBattleReplayStage>(
            played->initBattleData, played->battleGameInfo,
            isWhole ? recording : recording.substr(0, recording.size() / 2)));
        Main::LoadScene(SceneNames::CardBattle);
        // Makes sure that the replay has begun. The first pass ends at home, so in the second the
        // next condition would otherwise hold at once.
        ASSERT_TRUE(ReachesPhase(Syncing));
        ASSERT_TRUE(Until([&] { return endings > 0 || Scenes::GetActiveName() == SceneNames::Home; }));
        // Compares a count with a boolean: no ending for the half recording, exactly one for the
        // whole.
        EXPECT_EQ(endings, isWhole);
    }
}

} // namespace
