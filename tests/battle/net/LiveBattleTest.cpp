/*
 * Plays battles through the live processor against a test server and compares the client with the
 * server's own view, above all after lost messages and broken connections. A test signs in, enters
 * a battle and steps a BattleCourse frame by frame. StepsUntil moves the course along, while
 * RunFramesUntil runs just the frames and leaves the phase as it is; several tests depend on this
 * difference. Server commands change rules, cut the connection or send a chosen message.
 */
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

/// Drops messages of the server. Has to be created before the processor, so that it gets them first.
class MessageDropper : public Component {
public:
    // Answers, time limits and announcements are texts, while the round states are binary, so with
    // DropsTexts a battle goes on without its countdown.
    enum { DropsNothing, DropsTexts, DropsAll } state = DropsTexts;
    int droppedAnswers = 0; ///< Answers to played cards

protected:
    void OnFrame() override {
        BattleConnectorV2& connector = *BattleConnectorV2::Instance();
        if (state == DropsNothing) return;
        // Popping empties the queue before the processor's frame, so a message dropped here never
        // reaches it.
        while (const auto text = connector.PopJson()) {
            if (text->Is(BattleRequestType::round_input_card)) ++droppedAnswers;
        }
        while (state == DropsAll && connector.PopBinary()) continue;
    }
};

/// Another client of the same player.
struct OtherClient : WebSocket::Listener {
    WebSocket socket{*this};
};

} // namespace

REFLECT(MessageDropper, Component) {}

namespace {

class LiveBattleTest : public OnlineTest {
protected:
    void SetUp() override {
        OnlineTest::SetUp();
        me = SignIn();
    }

    /// Returns the unique ids of the team's cards, according to the server.
    std::vector<std::string> GetServerHand(const char* team = "firstTeam") const {
        const Json view = GetServerBattle();
        std::vector<std::string> cards;
        for (const Json& card : view[team]["hand"].Items()) {
            if (!card.IsNone()) cards.push_back(std::to_string(card["uniqueId"].Integer()));
        }
        return cards;
    }
    /// Runs the battle, but the player does nothing.
    static bool StepsUntil(Player& player, const std::function<bool()>& condition) {
        return RunFramesUntil([&] {
            player.course.Step();
            return condition();
        });
    }
    static bool ReachesInput(Player& player) {
        return StepsUntil(player, [&] { return player.course.GetPhase() == BattleCourse::Phase::Inputing; });
    }
    static bool PlaysToEnd(Player& player) {
        // The server needs some real time for each round.
        for (int i = 0; i < 5 && !player.IsOver(); i++) {
            // RunFramesUntil gives up after a while and returns false, so a long battle gets up to
            // five tries.
            RunFramesUntil([&] {
                player.Act();
                return player.IsOver();
            });
        }
        return player.IsOver();
    }
    /// A battle against the computer, up to the first input.
    struct Duel {
        // The player refers to the processor, so it is declared after it and destroyed first.
        TimedLiveBattleDataProcessor battle;
        Player player{battle};
    };
    std::unique_ptr<Duel> BeginDuel() {
        Enter(me, "pvp");
        auto duel = std::make_unique<Duel>();
        // The result is null if the input phase isn't reached, so tests assert on the pointer
        // before they use it.
        return ReachesInput(duel->player) ? std::move(duel) : nullptr;
    }
    /// Whether the client gets the time limit of the round, which the server sends right
    /// after the round's state.
    static bool ReceivesCountdown(Duel& duel) {
        // An expiry of -1, which means no limit, is below the current time and so doesn't count.
        return StepsUntil(duel.player,
                          [&] { return duel.battle.ExpireInputTime() > Clock::UtcMilliseconds(); });
    }
    static ReconnectPopup* FindPopup() {
        const BaseUIView* view = UIManager::Instance()->GetCurrentView();
        return view ? view->GetComponent<ReconnectPopup>() : nullptr;
    }
    void BreakConnection() const { server.Command("disconnect", R"({"path": "/battle"})"); }

    Account me;
};

TEST_F(LiveBattleTest, PlaysWholeBattlesAndTheirReplays) {
    for (const char* mode : {"pvp", "pve"}) {
        ASSERT_NO_FATAL_FAILURE(Enter(me, mode));
        // The old reward is a text and the new one an object, which is how the wait below tells
        // them apart. The new battle also has to clear it, since BeginRound asks for the next
        // scene only while there is no reward.
        LocalPlayerProfile::Instance()->jLastBattleReward = {{"reward_item", "of the last battle"}};
        std::unique_ptr<LiveBattleDataProcessor> battle = std::make_unique<TimedLiveBattleDataProcessor>();
        if (mode == std::string("pve")) battle = std::make_unique<LiveBattleDataProcessorWithNext>();
        Player player(*battle);
        ASSERT_TRUE(ReachesInput(player));

        const Json view = GetServerBattle();
        EXPECT_THAT(player.Hand(), ElementsAreArray(GetServerHand()));
        EXPECT_EQ(battle->CurrentBattleData()->GetTeamEnergy(0), view["firstTeam"]["energy"].Integer());
        const auto card = Locator<CardRegistry>::Instance()->GetByUniqueId(player.Hand()[0]);
        for (const Json& one : view["firstTeam"]["hand"].Items()) {
            if (std::to_string(one["uniqueId"].Integer()) != card->uniqueId) continue;
            EXPECT_EQ(Locator<CardRegistry>::Instance()->GetEncodedCardId(card->uniqueId),
                      std::to_string(one["id"].Integer()));
        }

        ASSERT_TRUE(PlaysToEnd(player)) << mode;
        EXPECT_EQ(battle->GetResultStatus(), GetServerBattle()["winner"].Integer());
        EXPECT_TRUE(RunFramesUntil(
            [] { return LocalPlayerProfile::Instance()->jLastBattleReward["reward_item"].IsObject(); }));
        // The downloaded battle, played again, must give the same rounds as the live one did.
        EXPECT_EQ(Replay(DownloadBattle()), player.rounds);
        Connector().Disconnect();
        ASSERT_TRUE(RunFramesUntil([] { return Connector().IsTerminated(); }));
    }
}

TEST_F(LiveBattleTest, ReconnectsAfterEachDisconnect) {
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    auto& [battle, player] = *duel;
    const auto hand = player.Hand();
    for (int line = 1; line <= 2; line++) {
        // A changed pointer shows that a full state was loaded after the reconnect, even though
        // the round and the hand stay the same.
        const auto before = battle.CurrentBattleData();
        BreakConnection();
        ASSERT_TRUE(StepsUntil(player, [] { return FindPopup() != nullptr; })) << line;
        if (line == 2) FindPopup()->Hide(); // as with Escape
        ASSERT_TRUE(StepsUntil(player, [&] { return battle.CurrentBattleData() != before; })) << line;
        EXPECT_EQ(FindPopup(), nullptr);
        ASSERT_TRUE(ReachesInput(player));
        EXPECT_EQ(battle.LastRoundIndex(), 1);
        EXPECT_THAT(player.Hand(), ElementsAreArray(hand));
        EXPECT_TRUE(ReceivesCountdown(*duel));
    }
    EXPECT_TRUE(PlaysToEnd(player));
}

TEST_F(LiveBattleTest, SkipsMissedRoundsAfterSleep) {
    // With an input time of 0.1 seconds the server plays on alone, while the loop below holds the
    // client still until round 7.
    server.Command("config", R"({"battles": {"rules": {"missChance": 100},
        "seconds": {"input": 0.1, "loading": 2, "card": 0}}})");
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    auto& [battle, player] = *duel;
    // Meanwhile, the client doesn't run any frames.
    while (GetServerBattle()["rounds"].Integer() < 7) continue;
    // Only a round begun with this limit can have more than 100,000 ms left, so none of the short
    // rounds can meet the condition below.
    server.Command("config", R"({"battles": {"seconds": {"input": 300}}})");
    Clock::AddTestTime(120);
    std::set<int> seen;
    EXPECT_TRUE(StepsUntil(player, [&] {
        seen.insert(battle.LastRoundIndex());
        return battle.ExpireInputTime() > Clock::UtcMilliseconds() + 100'000 &&
               battle.LastRoundIndex() == GetServerBattle()["rounds"].Integer() &&
               player.course.GetPhase() == BattleCourse::Phase::Inputing;
    }));
    // These rounds arrived while the client stood still and have to be skipped, not shown one by
    // one. Rounds 2 and 6 are left open.
    for (const int missed : {3, 4, 5}) EXPECT_FALSE(seen.contains(missed)) << testing::PrintToString(seen);
    EXPECT_EQ(battle.GetCards().GetHandCardStates(0).size(), GetServerHand().size());
    EXPECT_TRUE(Connector().IsAuthorized()) << "still on the same connection";
}

TEST_F(LiveBattleTest, PlayersCanQuitWhileDisconnected) {
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    auto& [battle, player] = *duel;
    int aborts = 0;
    BattleEventBus::AddListener(BattleEventId::OnAbortBattle, &battle, [&] { aborts++; });
    // New attempts are closed as well, so the client stays offline until the player quits.
    server.Command("faults", R"({"path": "/battle", "do": "close", "times": 1000})");
    BreakConnection();
    ASSERT_TRUE(StepsUntil(player, [] { return FindPopup() != nullptr; }));
    FindPopup()->OnQuitBattle();
    ASSERT_TRUE(RunFramesUntil([&] { return aborts > 0; }));
    // 50 frames of 0.02 seconds make one more second, in which a second abort would show.
    for (int i = 0; i < 50; i++) Frame::Run(0.02);
    EXPECT_EQ(aborts, 1);
    EXPECT_EQ(FindPopup(), nullptr);
}

TEST_F(LiveBattleTest, AnotherClientOfThePlayerTakesOver) {
    for (const bool closesAtOnce : {false, true}) {
        const auto duel = BeginDuel();
        ASSERT_TRUE(duel);
        OtherClient other;
        if (closesAtOnce) {
            // Here the notice and the end of the connection come together, so the client has to
            // heed the notice although the connection is already breaking.
            server.Command("say",
                           R"({"path": "/battle", "text": "{\"message\":\"connection_terminated\"}"})");
            BreakConnection();
        } else {
            other.socket.Connect(Address());
            ASSERT_TRUE(RunFramesUntil([&] { return other.socket.IsOpen(); }));
            const Json hello{{"id", 257}, {"data", BattleRequestFactory::Authenticate(me.id, me.token).data}};
            other.socket.SendText(hello.ToText());
        }
        ASSERT_TRUE(RunFramesUntil([] { return Connector().IsTerminated(); }));
        // 500 frames of 0.05 seconds are 25 seconds, well past the first retry delay of 6, so a
        // reconnect would be noticed.
        for (int i = 0; i < 500; i++) Frame::Run(0.05);
        EXPECT_TRUE(Connector().IsTerminated());
        EXPECT_EQ(FindPopup(), nullptr);
        server.Command("battle", R"({"do": "end", "winner": 2})");
    }
}

TEST_F(LiveBattleTest, TheNextRoundRepairsALostFrame) {
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    auto& [battle, player] = *duel;
    // The server leaves out its next update, so the card goes from the server's hand while the
    // client still shows it.
    server.Command("battle", R"({"do": "skip"})");
    const std::string lost = player.Hand()[0];
    battle.SubmitCard(lost);
    ASSERT_TRUE(StepsUntil(player, [&] {
        const auto hand = GetServerHand();
        return std::ranges::find(hand, lost) == hand.end();
    }));
    EXPECT_THAT(player.Hand(), testing::Contains(lost)) << "the client wasn't notified";
    battle.SubmitRoundReady();
    // The full state of round 2 replaces what the client had, the lost card included.
    ASSERT_TRUE(StepsUntil(player, [&] { return battle.LastRoundIndex() == 2; }));
    ASSERT_TRUE(ReachesInput(player));
    EXPECT_THAT(player.Hand(), ElementsAreArray(GetServerHand()));
    EXPECT_TRUE(ReceivesCountdown(*duel));
}

TEST_F(LiveBattleTest, ANewRoundEndsTheOldCountdown) {
    auto* dropper = SceneObject::Create("MessageDropper")->AddComponent<MessageDropper>();
    // The dropper has to exist before the duel's processor but stays idle until round 2 is
    // reached.
    dropper->state = MessageDropper::DropsNothing;
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    auto& [battle, player] = *duel;
    battle.SubmitRoundReady();
    ASSERT_TRUE(ReceivesCountdown(*duel));
    ASSERT_TRUE(StepsUntil(player, [&] { return battle.LastRoundIndex() == 2; }));
    dropper->state = MessageDropper::DropsTexts;
    battle.SubmitRoundReady();
    ASSERT_TRUE(StepsUntil(player, [&] { return battle.LastRoundIndex() == 3; }));
    // The limit of round 3 was dropped, so -1 shows that the start of the round cleared the
    // earlier one.
    EXPECT_EQ(battle.ExpireInputTime(), -1);
}

TEST_F(LiveBattleTest, JoinsASceneThatBeganWhileDisconnected) {
    server.Command("config", R"({"battles": {"terse": true}})");
    ASSERT_NO_FATAL_FAILURE(Enter(me, "pve"));
    auto* dropper = SceneObject::Create("MessageDropper")->AddComponent<MessageDropper>();
    dropper->state = MessageDropper::DropsNothing;
    LiveBattleDataProcessorWithNext battle;
    Player player(battle);
    ASSERT_TRUE(ReachesInput(player));
    // BeginRound enters RequestScene only if the result is SceneWon and there is no reward yet.
    server.Command("battle", R"({"do": "end", "winner": 8})");
    ASSERT_TRUE(
        StepsUntil(player, [&] { return player.course.GetPhase() == BattleCourse::Phase::RequestScene; }));
    dropper->state = MessageDropper::DropsAll;
    // The course isn't stepped here, and both texts and states are dropped, so the client learns
    // of scene 1 only by reconnecting. The dropper must be idle again before that, or the new
    // state would be lost too.
    ASSERT_TRUE(RunFramesUntil([&] { return GetServerBattle()["scene"].Integer() == 1; }));
    BreakConnection();
    ASSERT_TRUE(RunFramesUntil([] { return !Connector().IsConnected(); }));
    dropper->state = MessageDropper::DropsNothing;
    ASSERT_TRUE(ReachesInput(player));
    EXPECT_THAT(player.Hand(), ElementsAreArray(GetServerHand()));
}

TEST_F(LiveBattleTest, CountsUnplayedCards) {
    for (const std::string isTerse : {"false", "true"}) { // A terse server doesn't announce the first round.
        SCOPED_TRACE(isTerse);
        server.Command("config", R"({"battles": {"terse": )" + isTerse + "}}");
        const auto duel = BeginDuel();
        ASSERT_TRUE(duel);
        auto& [battle, player] = *duel;
        bool hasPlayed = false;
        player.course.onPlayed = [&](auto&...) { hasPlayed = true; };
        for (const int round : {1, 2}) {
            ASSERT_TRUE(ReachesInput(player));
            const int hand = static_cast<int>(GetServerHand().size());
            EXPECT_EQ(battle.GetActiveCardCount(0), hand) << round;
            battle.SubmitCard(player.Hand()[0]);
            // Input is accepted again once the card is answered, so the end of the round is sent
            // after that.
            ASSERT_TRUE(StepsUntil(player, [&] { return battle.CanSubmitInput(); }));
            // Reset right before the round ends, as the flag may be left from the round before.
            hasPlayed = false;
            battle.SubmitRoundReady();
            ASSERT_TRUE(StepsUntil(player, [&] { return hasPlayed; }));
            // The server announces the next round right after the turns.
            EXPECT_TRUE(RunFramesUntil([&] { return battle.GetRemainingHandCount(0) == hand - 1; })) << round;
        }
        server.Command("battle", R"({"do": "end", "winner": 2})");
        Connector().Disconnect();
        ASSERT_TRUE(RunFramesUntil([] { return Connector().IsTerminated(); }));
    }
}

TEST_F(LiveBattleTest, KnowsTheHandCountsAfterReconnecting) {
    server.Command("config", R"({"battles": {"terse": true}})");
    auto* dropper = SceneObject::Create("MessageDropper")->AddComponent<MessageDropper>();
    dropper->state = MessageDropper::DropsNothing;
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    auto& [battle, player] = *duel;
    // The two names are structured bindings, which not every compiler lets a lambda capture with a
    // plain [&].
    const auto returns = [&, &battle = battle, &player = player] {
        const auto before = battle.CurrentBattleData();
        BreakConnection();
        // Messages may be let through only after the old connection is gone, or one sent on it
        // could still arrive.
        EXPECT_TRUE(RunFramesUntil([] { return !Connector().IsConnected(); }));
        dropper->state = MessageDropper::DropsNothing;
        return StepsUntil(player, [&] { return battle.CurrentBattleData() != before; }) &&
               ReachesInput(player);
    };
    // The server hides the opponent's cards, so only this message has their number.
    const Json news{{"message", "round_started"},
                    {"data", {{"round_index", 1}, {"first_team_cards", 3}, {"second_team_cards", 4}}}};
    server.Command("say", Json{{"path", "/battle"}, {"text", news.ToText()}}.ToText());
    ASSERT_TRUE(StepsUntil(player, [&] { return battle.GetActiveCardCount(1) == 4; }));
    // The terse server doesn't announce the first round, so the 4 must outlast the reconnect on
    // the client.
    ASSERT_TRUE(returns());
    EXPECT_EQ(battle.GetActiveCardCount(1), 4);

    battle.SubmitRoundReady();
    ASSERT_TRUE(StepsUntil(player, [&] { return battle.CanSubmitInput(); }));
    // The answer to the request is in, so dropping all messages now hides round 2. Its announced
    // counts are lost too, and the client has to take the number from the state it gets on
    // returning.
    dropper->state = MessageDropper::DropsAll;
    ASSERT_TRUE(RunFramesUntil([&] { return GetServerBattle()["rounds"].Integer() == 2; }));
    ASSERT_TRUE(returns());
    EXPECT_EQ(battle.GetActiveCardCount(0), GetServerHand().size());
}

TEST_F(LiveBattleTest, ASurrenderEndsTheBattleEvenWithoutAnswer) {
    for (const bool isAnswered : {true, false}) {
        const auto duel = BeginDuel();
        ASSERT_TRUE(duel);
        auto& [battle, player] = *duel;
        int aborts = 0;
        BattleEventBus::AddListener(BattleEventId::OnAbortBattle, &battle, [&] { aborts++; });
        // The surrender then gets no answer, so the client dispatches the abort by itself and the
        // result stays -1.
        if (!isAnswered) server.Command("silence", R"({"path": "/battle"})");
        BattleEventBus::Dispatch(BattleEventId::OnSurrenderBattle);
        EXPECT_TRUE(StepsUntil(player, [&] { return player.IsOver() || aborts > 0; }));
        EXPECT_EQ(battle.GetResultStatus(), isAnswered ? 1 : -1);
        // Ten more seconds would reveal an abort after an answered surrender, or a second one
        // after an unanswered surrender.
        for (int i = 0; i < 10; i++) Frame::Run(1);
        EXPECT_EQ(aborts, isAnswered ? 0 : 1);
    }
}

TEST_F(LiveBattleTest, SignalsCaptchaRequests) {
    const auto duel = BeginDuel();
    ASSERT_TRUE(duel);
    std::string token;
    SignalHub::Bind<BattleCaptchaSignal>(
        &duel->battle, [&](const BattleCaptchaSignal& signal) { token = signal.battleToken; });
    server.Command("battle", R"({"do": "captcha"})");
    EXPECT_TRUE(RunFramesUntil([&] { return !token.empty(); }));
}

TEST_F(LiveBattleTest, UnansweredInputIsResentButCountsOnce) {
    ASSERT_NO_FATAL_FAILURE(Enter(me, "pvp"));
    // Left at DropsTexts, so the server plays the card but its answer never reaches the processor,
    // which is created later.
    auto* dropper = SceneObject::Create("MessageDropper")->AddComponent<MessageDropper>();
    TimedLiveBattleDataProcessor battle;
    Player player(battle);
    ASSERT_TRUE(ReachesInput(player));
    server.Command("battle", R"({"do": "energy"})"); // Enough for any two cards.
    const auto hand = GetServerHand();
    battle.SubmitCard(hand[0]);
    ASSERT_TRUE(RunFramesUntil([&] { return dropper->droppedAnswers > 0; }));
    EXPECT_EQ(GetServerHand().size(), hand.size() - 1);
    battle.SubmitCard(hand[1]);
    Frame::Run(1);
    EXPECT_FALSE(battle.CanSubmitInput()) << "the first card isn't answered yet";
    // From here on, answers get through, so the wait for the first card can end.
    dropper->GetObject()->DestroyNow();
    const Json earlier{{"id", static_cast<int>(BattleRequestType::round_input_card)}, {"success", true}};
    server.Command("say", Json{{"path", "/battle"}, {"text", earlier.ToText()}}.ToText());
    const double before = Connector().GetLastMessageTime();
    ASSERT_TRUE(RunFramesUntil([&] { return Connector().GetLastMessageTime() > before; }));
    EXPECT_FALSE(battle.CanSubmitInput()) << "the answer was for the first of two identical requests";
    Frame::Run(4.5);
    // Two cards are gone in the end, not three: the first counted once although it was sent again,
    // and the second was played as well.
    ASSERT_TRUE(RunFramesUntil([&] { return GetServerHand().size() == hand.size() - 2; }));
}

} // namespace
