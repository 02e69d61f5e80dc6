#include "OnlineTest.h"

#include "app/kit/Locator.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/hud/ReconnectPopup.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "config/ViewNames.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/net/WebSocket.h"
#include "models/LocalPlayerProfile.h"
#include "ui/framework/UIManager.h"

#include <set>

using testing::ElementsAreArray;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// Loses all texts of the server. To be made before the processor, so that it hears them first.
class Deafness : public Component {
public:
    enum { Hears, LosesTexts, LosesAll } state = LosesTexts;
    int lostAnswers = 0; ///< to cards that were played

protected:
    void OnFrame() override {
        BattleConnectorV2& connector = *BattleConnectorV2::Instance();
        if (state == Hears) return;
        while (const auto text = connector.PopJson())
            lostAnswers += text->Is(BattleRequestType::round_input_card);
        while (state == LosesAll && connector.PopBinary()) continue;
    }
};

/// Another client of the same player.
struct OtherClient : WebSocket::Listener {
    WebSocket socket{*this};
};

} // namespace

REFLECT(Deafness, Component) {}

namespace {

class LiveBattleTest : public OnlineTest {
protected:
    void SetUp() override {
        OnlineTest::SetUp();
        me = SignIn();
    }

    /// The unique ids of a team's hand as the server has it.
    std::vector<std::string> ServersHand(const char* team = "firstTeam") const {
        const Json view = ServersView();
        std::vector<std::string> cards;
        for (const Json& card : view[team]["hand"].Items()) {
            if (!card.IsNone()) cards.push_back(std::to_string(card["uniqueId"].Integer()));
        }
        return cards;
    }
    /// The battle goes on, but the player does nothing.
    static bool WatchesUntil(Player& player, const std::function<bool()>& condition) {
        return LiveUntil([&] {
            player.course.Step();
            return condition();
        });
    }
    static bool LivesToInput(Player& player) {
        return WatchesUntil(player,
                            [&] { return player.course.GetPhase() == BattleCourse::Phase::Inputing; });
    }
    static bool PlaysToTheEnd(Player& player) {
        // Each round takes the server some real time.
        for (int i = 0; i < 5 && !player.IsOver(); i++) {
            LiveUntil([&] {
                player.Act();
                return player.IsOver();
            });
        }
        return player.IsOver();
    }
    /// A battle against the computer, up to the first input.
    struct Duel {
        TimedLiveBattleDataProcessor battle;
        Player player{battle};
    };
    std::unique_ptr<Duel> BeginDuel() {
        Enter(me, "pvp");
        auto duel = std::make_unique<Duel>();
        return LivesToInput(duel->player) ? std::move(duel) : nullptr;
    }
    /// The server tells it right after the round's state.
    static bool HearsOfCountdown(Duel& duel) {
        return WatchesUntil(duel.player,
                            [&] { return duel.battle.ExpireInputTime() > Clock::UtcMilliseconds(); });
    }
    static ReconnectPopup* Popup() {
        const BaseUIView* view = UIManager::Instance()->GetCurrentView();
        return view ? view->GetComponent<ReconnectPopup>() : nullptr;
    }
    void BreakLine() const { server.Command("disconnect", R"({"path": "/battle"})"); }

    Account me;
};

TEST_F(LiveBattleTest, TwoBattlesFromFirstToLastAndTheirReplays) {
    for (const char* mode : {"pvp", "pve"}) {
        ASSERT_NO_FATAL_FAILURE(Enter(me, mode));
        LocalPlayerProfile::Instance()->jLastBattleReward = {{"reward_item", "of the last battle"}};
        std::unique_ptr<LiveBattleDataProcessor> battle = std::make_unique<TimedLiveBattleDataProcessor>();
        if (mode == std::string("pve")) battle = std::make_unique<LiveBattleDataProcessorWithNext>();
        Player player(*battle);
        ASSERT_TRUE(LivesToInput(player));

        const Json view = ServersView();
        EXPECT_THAT(player.Hand(), ElementsAreArray(ServersHand()));
        EXPECT_EQ(battle->CurrentBattleData()->GetTeamEnergy(0), view["firstTeam"]["energy"].Integer());
        const auto card = Locator<CardRegistry>::Instance()->GetByUniqueId(player.Hand()[0]);
        for (const Json& one : view["firstTeam"]["hand"].Items()) {
            if (std::to_string(one["uniqueId"].Integer()) != card->uniqueId) continue;
            EXPECT_EQ(Locator<CardRegistry>::Instance()->GetEncodedCardId(card->uniqueId),
                      std::to_string(one["id"].Integer()));
        }

        ASSERT_TRUE(PlaysToTheEnd(player)) << mode;
        EXPECT_EQ(battle->GetResultStatus(), ServersView()["winner"].Integer());
        EXPECT_TRUE(LiveUntil(
            [] { return LocalPlayerProfile::Instance()->jLastBattleReward["reward_item"].IsObject(); }));
        EXPECT_EQ(PlayAgain(DownloadBattle()), player.rounds);
        Connector().Disconnect();
        ASSERT_TRUE(LiveUntil([] { return Connector().IsTerminated(); }));
    }
}

TEST_F(LiveBattleTest, EachBrokenLineIsHealed) {
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    auto& [battle, player] = *duel;
    const auto hand = player.Hand();
    for (int line = 1; line <= 2; line++) {
        const auto before = battle.CurrentBattleData();
        BreakLine();
        ASSERT_TRUE(WatchesUntil(player, [] { return Popup() != nullptr; })) << line;
        if (line == 2) Popup()->Hide(); // with Escape
        ASSERT_TRUE(WatchesUntil(player, [&] { return battle.CurrentBattleData() != before; })) << line;
        EXPECT_EQ(Popup(), nullptr);
        ASSERT_TRUE(LivesToInput(player));
        EXPECT_EQ(battle.LastRoundIndex(), 1);
        EXPECT_THAT(player.Hand(), ElementsAreArray(hand));
        EXPECT_TRUE(HearsOfCountdown(*duel));
    }
    EXPECT_TRUE(PlaysToTheEnd(player));
}

TEST_F(LiveBattleTest, WhoWasAwaySeesOnlyWhatGoesOnNow) {
    server.Command("config", R"({"battles": {"rules": {"missChance": 100},
        "seconds": {"input": 0.1, "loading": 2, "card": 0}}})");
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    auto& [battle, player] = *duel;
    while (ServersView()["rounds"].Integer() < 7) continue; // and no frame goes by
    server.Command("config", R"({"battles": {"seconds": {"input": 300}}})");
    Clock::AddTestTime(120);
    std::set<int> seen;
    EXPECT_TRUE(WatchesUntil(player, [&] {
        seen.insert(battle.LastRoundIndex());
        return battle.ExpireInputTime() > Clock::UtcMilliseconds() + 100'000 &&
               battle.LastRoundIndex() == ServersView()["rounds"].Integer() &&
               player.course.GetPhase() == BattleCourse::Phase::Inputing;
    }));
    for (const int missed : {3, 4, 5}) EXPECT_FALSE(seen.contains(missed)) << testing::PrintToString(seen);
    EXPECT_EQ(battle.GetCards().GetHandCardStates(0).size(), ServersHand().size());
    EXPECT_TRUE(Connector().IsAuthorized()) << "and on the same line";
}

TEST_F(LiveBattleTest, WhoGrowsTiredOfWaitingMayLeave) {
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    auto& [battle, player] = *duel;
    int aborts = 0;
    BattleEventBus::AddListener(BattleEventId::OnAbortBattle, &battle, [&] { aborts++; });
    server.Command("faults", R"({"path": "/battle", "do": "close", "times": 1000})");
    BreakLine();
    ASSERT_TRUE(WatchesUntil(player, [] { return Popup() != nullptr; }));
    Popup()->OnQuitBattle();
    ASSERT_TRUE(LiveUntil([&] { return aborts > 0; }));
    for (int i = 0; i < 50; i++) Frame::Run(0.02);
    EXPECT_EQ(aborts, 1);
    EXPECT_EQ(Popup(), nullptr);
}

TEST_F(LiveBattleTest, TheSamePlayerElsewhereTakesOver) {
    for (const bool closesAtOnce : {false, true}) {
        const auto duel = BeginDuel();
        ASSERT_TRUE(duel);
        OtherClient other;
        if (closesAtOnce) {
            server.Command("say",
                           R"({"path": "/battle", "text": "{\"message\":\"connection_terminated\"}"})");
            BreakLine();
        } else {
            other.socket.Connect(Address());
            ASSERT_TRUE(LiveUntil([&] { return other.socket.IsOpen(); }));
            const Json hello{{"id", 257}, {"data", BattleRequestFactory::Authenticate(me.id, me.token).data}};
            other.socket.SendText(hello.ToText());
        }
        ASSERT_TRUE(LiveUntil([] { return Connector().IsTerminated(); }));
        for (int i = 0; i < 500; i++) Frame::Run(0.05);
        EXPECT_TRUE(Connector().IsTerminated());
        EXPECT_EQ(Popup(), nullptr);
        server.Command("battle", R"({"do": "end", "winner": 2})");
    }
}

TEST_F(LiveBattleTest, ALostFrameHealsWithTheNextRound) {
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    auto& [battle, player] = *duel;
    server.Command("battle", R"({"do": "skip"})");
    const std::string lost = player.Hand()[0];
    battle.SubmitCard(lost);
    ASSERT_TRUE(WatchesUntil(player, [&] {
        const auto hand = ServersHand();
        return std::ranges::find(hand, lost) == hand.end();
    }));
    EXPECT_THAT(player.Hand(), testing::Contains(lost)) << "nobody told";
    battle.SubmitRoundReady();
    ASSERT_TRUE(WatchesUntil(player, [&] { return battle.LastRoundIndex() == 2; }));
    ASSERT_TRUE(LivesToInput(player));
    EXPECT_THAT(player.Hand(), ElementsAreArray(ServersHand()));
    EXPECT_TRUE(HearsOfCountdown(*duel));
}

TEST_F(LiveBattleTest, ARoundEndsTheCountdownOfTheLast) {
    auto* deafness = SceneObject::Create("Deafness")->AddComponent<Deafness>();
    deafness->state = Deafness::Hears;
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    auto& [battle, player] = *duel;
    battle.SubmitRoundReady();
    ASSERT_TRUE(HearsOfCountdown(*duel));
    ASSERT_TRUE(WatchesUntil(player, [&] { return battle.LastRoundIndex() == 2; }));
    deafness->state = Deafness::LosesTexts;
    battle.SubmitRoundReady();
    ASSERT_TRUE(WatchesUntil(player, [&] { return battle.LastRoundIndex() == 3; }));
    EXPECT_EQ(battle.ExpireInputTime(), -1);
}

TEST_F(LiveBattleTest, FindsAWaveThatHasBegunWithoutThePlayer) {
    server.Command("config", R"({"battles": {"terse": true}})");
    ASSERT_NO_FATAL_FAILURE(Enter(me, "pve"));
    auto* deafness = SceneObject::Create("Deafness")->AddComponent<Deafness>();
    deafness->state = Deafness::Hears;
    LiveBattleDataProcessorWithNext battle;
    Player player(battle);
    ASSERT_TRUE(LivesToInput(player));
    server.Command("battle", R"({"do": "end", "winner": 8})");
    ASSERT_TRUE(
        WatchesUntil(player, [&] { return player.course.GetPhase() == BattleCourse::Phase::RequestScene; }));
    deafness->state = Deafness::LosesAll;
    ASSERT_TRUE(LiveUntil([&] { return ServersView()["scene"].Integer() == 1; }));
    BreakLine();
    ASSERT_TRUE(LiveUntil([] { return !Connector().IsConnected(); }));
    deafness->state = Deafness::Hears;
    ASSERT_TRUE(LivesToInput(player));
    EXPECT_THAT(player.Hand(), ElementsAreArray(ServersHand()));
}

TEST_F(LiveBattleTest, CountsTheCardsThatWerentPlayed) {
    for (const std::string isTerse : {"false", "true"}) { // then nobody has told how the first round began
        SCOPED_TRACE(isTerse);
        server.Command("config", R"({"battles": {"terse": )" + isTerse + "}}");
        const auto duel = BeginDuel();
        ASSERT_TRUE(duel);
        auto& [battle, player] = *duel;
        bool hasPlayed = false;
        player.course.onPlayed = [&](auto&...) { hasPlayed = true; };
        for (const int round : {1, 2}) {
            ASSERT_TRUE(LivesToInput(player));
            const int hand = static_cast<int>(ServersHand().size());
            EXPECT_EQ(battle.GetActiveCardCount(0), hand) << round;
            battle.SubmitCard(player.Hand()[0]);
            ASSERT_TRUE(WatchesUntil(player, [&] { return battle.CanSubmitInput(); }));
            hasPlayed = false;
            battle.SubmitRoundReady();
            ASSERT_TRUE(WatchesUntil(player, [&] { return hasPlayed; }));
            // The server tells it right after the turns.
            EXPECT_TRUE(LiveUntil([&] { return battle.GetRemainingHandCount(0) == hand - 1; })) << round;
        }
        server.Command("battle", R"({"do": "end", "winner": 2})");
        Connector().Disconnect();
        ASSERT_TRUE(LiveUntil([] { return Connector().IsTerminated(); }));
    }
}

TEST_F(LiveBattleTest, WhoComesBackKnowsTheHandsOfThisRound) {
    server.Command("config", R"({"battles": {"terse": true}})");
    auto* deafness = SceneObject::Create("Deafness")->AddComponent<Deafness>();
    deafness->state = Deafness::Hears;
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    auto& [battle, player] = *duel;
    const auto returns = [&, &battle = battle, &player = player] {
        const auto before = battle.CurrentBattleData();
        BreakLine();
        EXPECT_TRUE(LiveUntil([] { return !Connector().IsConnected(); }));
        deafness->state = Deafness::Hears;
        return WatchesUntil(player, [&] { return battle.CurrentBattleData() != before; }) &&
               LivesToInput(player);
    };
    // Only this tells of a hand that a server hides.
    const Json news{{"message", "round_started"},
                    {"data", {{"round_index", 1}, {"first_team_cards", 3}, {"second_team_cards", 4}}}};
    server.Command("say", Json{{"path", "/battle"}, {"text", news.ToText()}}.ToText());
    ASSERT_TRUE(WatchesUntil(player, [&] { return battle.GetActiveCardCount(1) == 4; }));
    ASSERT_TRUE(returns());
    EXPECT_EQ(battle.GetActiveCardCount(1), 4);

    battle.SubmitRoundReady();
    ASSERT_TRUE(WatchesUntil(player, [&] { return battle.CanSubmitInput(); }));
    deafness->state = Deafness::LosesAll;
    ASSERT_TRUE(LiveUntil([&] { return ServersView()["rounds"].Integer() == 2; }));
    ASSERT_TRUE(returns());
    EXPECT_EQ(battle.GetActiveCardCount(0), ServersHand().size());
}

TEST_F(LiveBattleTest, ASurrenderEndsTheBattleEvenWithoutAnswer) {
    for (const bool isAnswered : {true, false}) {
        const auto duel = BeginDuel();
        ASSERT_TRUE(duel);
        auto& [battle, player] = *duel;
        int aborts = 0;
        BattleEventBus::AddListener(BattleEventId::OnAbortBattle, &battle, [&] { aborts++; });
        if (!isAnswered) server.Command("silence", R"({"path": "/battle"})");
        BattleEventBus::Dispatch(BattleEventId::OnSurrenderBattle);
        EXPECT_TRUE(WatchesUntil(player, [&] { return player.IsOver() || aborts > 0; }));
        EXPECT_EQ(battle.GetResultStatus(), isAnswered ? 1 : -1);
        for (int i = 0; i < 10; i++) Frame::Run(1);
        EXPECT_EQ(aborts, isAnswered ? 0 : 1);
    }
}

TEST_F(LiveBattleTest, TellsThatTheServerWantsACaptcha) {
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    std::string token;
    SignalHub::Bind<BattleCaptchaSignal>(
        &duel->battle, [&](const BattleCaptchaSignal& signal) { token = signal.battleToken; });
    server.Command("battle", R"({"do": "captcha"})");
    EXPECT_TRUE(LiveUntil([&] { return !token.empty(); }));
}

TEST_F(LiveBattleTest, AnInputWithoutAnswerIsSentAgainAndCountsOnce) {
    ASSERT_NO_FATAL_FAILURE(Enter(me, "pvp"));
    auto* deafness = SceneObject::Create("Deafness")->AddComponent<Deafness>();
    TimedLiveBattleDataProcessor battle;
    Player player(battle);
    ASSERT_TRUE(LivesToInput(player));
    server.Command("battle", R"({"do": "energy"})"); // enough for any two cards
    const auto hand = ServersHand();
    battle.SubmitCard(hand[0]);
    ASSERT_TRUE(LiveUntil([&] { return deafness->lostAnswers > 0; }));
    EXPECT_EQ(ServersHand().size(), hand.size() - 1);
    battle.SubmitCard(hand[1]);
    Frame::Run(1);
    EXPECT_FALSE(battle.CanSubmitInput()) << "the first isn't answered yet";
    deafness->GetObject()->DestroyNow();
    const Json earlier{{"id", static_cast<int>(BattleRequestType::round_input_card)}, {"success", true}};
    server.Command("say", Json{{"path", "/battle"}, {"text", earlier.ToText()}}.ToText());
    const double before = Connector().GetLastNewsTime();
    ASSERT_TRUE(LiveUntil([&] { return Connector().GetLastNewsTime() > before; }));
    EXPECT_FALSE(battle.CanSubmitInput()) << "what was sent twice is answered twice";
    Frame::Run(4.5);
    ASSERT_TRUE(LiveUntil([&] { return ServersHand().size() == hand.size() - 2; }));
}

} // namespace
