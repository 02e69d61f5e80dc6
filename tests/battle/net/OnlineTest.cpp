/*
 * Connects a real client to a practice server and plays battles on it. Entering a battle takes a
 * ticket, authorizes the connector, starts the game and builds the stage from the first binary
 * frame, in that order. Player then drives a BattleCourse one step at a time and turns what was
 * played into text. Replay runs the same Player on a downloaded recording, so a live battle and
 * its recording can be compared line by line.
 */
#include "OnlineTest.h"

#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/ReplayBattleDataProcessor.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "config/SceneNames.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"
#include "localization/LocalizationManager.h"
#include "models/LocalPlayerProfile.h"

#include <algorithm>

void OnlineTest::SetUp() {
    Clock::UseTestTime();
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    EnvironmentConfig::MatchMakerPrefix = server.Address() + "/v1";
    // Cuts the server's waits for an opponent and for the computer to 0.05 seconds, so tests don't
    // sit through them.
    server.Command("config", R"({"battles": {"seconds": {"opponent": 0.05, "computer": 0.05}}})");
    Scenes::Add(SceneNames::CardBattle, [] {});
    Scenes::Start(SceneNames::CardBattle);
}

void OnlineTest::TearDown() {
    Frame::Shutdown();
    Layout::ClearCache();
    Clock::UseDeviceTime();
}

bool OnlineTest::RunFramesUntil(const std::function<bool()>& condition) {
    // Each check runs a 20 ms frame first, so the condition sees what that frame has processed.
    return RunUntil([&] {
        Frame::Run(0.02);
        return condition();
    });
}

OnlineTest::Account OnlineTest::SignIn(const std::string& player) const {
    const Json practice{{"id", "account-1"}, {"email", "player@practice.test"}, {"password", "practice"}};
    const std::string id = "0x000000000000000000000000000000000000" + player;
    Json account = practice;
    account.Set("player", id);
    const Json change{{"accounts", {{"accounts", Json::List({account})}}}};
    // The server has to know the player before SignIn(), which takes no player itself. The list
    // that is sent holds just this one account.
    server.Command("config", change.ToText());
    return {id, server.SignIn()};
}

std::string OnlineTest::DownloadBattle() const {
    return server.Ask("/content/battle-logs/" + GetServerBattle()["uuid"].Text()).body;
}

Json OnlineTest::Ask(const Account& who, const std::string& path, const Json& body) const {
    const std::string text = body.IsAbsent() ? "" : body.ToText();
    return Json::Parse(server.Ask("/v1" + path, text, "Authorization: Bearer " + who.token + "\r\n").body);
}

void OnlineTest::Connect(const Account& who) {
    Connector().Initialize(Address(), who.id, who.token);
    // A failed ASSERT leaves only this function, which is why Enter() wraps the call in
    // ASSERT_NO_FATAL_FAILURE.
    ASSERT_TRUE(RunFramesUntil([] { return Connector().IsAuthorized(); }));
}

std::shared_ptr<BattleJsonResponse> OnlineTest::SendAndWait(const BattleRequestMessage& request) {
    const std::int64_t id = Connector().SendRequest(request);
    std::shared_ptr<BattleJsonResponse> answer;
    // Pops at most one message per frame. When time runs out, the test is marked as failed but
    // goes on, and the result is whatever the last frame popped, which can be null.
    EXPECT_TRUE(RunFramesUntil([&] {
        answer = Connector().PopJson();
        return answer && answer->requestId == id;
    }));
    return answer;
}

void OnlineTest::TakeTicket(const Account& who, const std::string& mode) const {
    const Json wish{{"teamID", 1}, {"artifactID", nullptr}, {"stageID", 1}};
    Ask(who, "/players/me/matches/" + mode + "/tickets", wish);
}

void OnlineTest::Enter(const Account& who, const std::string& mode) {
    TakeTicket(who, mode);
    ASSERT_NO_FATAL_FAILURE(Connect(who));
    Connector().SendRequest(BattleRequestFactory::StartGame(mode));
    // Only peeks, because PushStage() reads the same frame later. Waiting for the game info in
    // between pops JSON messages and leaves binary ones alone.
    ASSERT_TRUE(RunFramesUntil([] { return Connector().PeekBinary(); }));
    PushStage(BattleGameInfo::FromJson(SendAndWait(BattleRequestFactory::GetGameInfo())->jData));
}

void OnlineTest::PushStage(const BattleGameInfo& info) {
    std::shared_ptr<BattleState> state;
    StateReader reader = BattleBinaryMessage(*Connector().PeekBinary()).Read();
    ApplyStateOps(state, reader, true);
    Locator<CardRegistry>::Instance()->ClearBattleCards();
    LocalPlayerProfile::Instance()->PushCardBattleStage(
        std::make_shared<PvPBattleStage>(std::make_shared<RustBattleState>(state), info));
}

// The callbacks capture `this`, so a Player has to stay where it was constructed.
Player::Player(BattleDataProcessor& battle, int team)
    : battle(battle)
    , team(team) {
    course.onRound = [this] {
        asked.clear(); // The card may have been dealt again.
        isReady = false;
    };
    course.onPlayed = [this](const TurnList& turns, const DamageList& damages) {
        auto& round = rounds.emplace_back();
        for (const auto& turn : turns) round.push_back(Describe(*turn));
        for (const DamageInfo& one : damages)
            round.push_back(fmt::format("{} loses {} to {}", one.targetId, one.damage, one.newHp));
    };
}

std::vector<std::string> Player::Hand() const {
    std::vector<std::string> cards;
    for (const CardDisableInfo& card : battle.GetCards().GetHandCardStates(team)) {
        if (!card.isDisable) cards.push_back(card.cardUniqueId);
    }
    return cards;
}

std::vector<std::vector<std::string>> Replay(const std::string& messages) {
    Locator<CardRegistry>::Instance()->ClearBattleCards();
    LocalPlayerProfile::Instance()->jLastBattleReward = {}; // as the result screen does
    ReplayBattleDataProcessor replay(messages);
    Player player(replay);
    // The limit ends the loop even if the recording never reaches the end of a battle.
    for (int i = 0; i < 10'000 && !player.IsOver(); i++) player.course.Step();
    return player.rounds;
}

// Submits at most one card per call. While the card asked for last is still in the hand, its
// request counts as pending and nothing else is sent. Once no card is affordable and within the
// combo limit, the round is reported as ready, once, until onRound resets the flag.
void Player::Act() {
    course.Step();
    const std::vector<std::string> hand = Hand();
    if (course.GetPhase() != BattleCourse::Phase::Inputing || std::ranges::find(hand, asked) != hand.end())
        return;
    for (const std::string& card : hand) {
        if (battle.GetCards().IsOutOfEnergy(card) || battle.GetCards().IsComboLimitReached(card)) continue;
        asked = card;
        return battle.SubmitCard(card);
    }
    if (isReady) return;
    isReady = true;
    battle.SubmitRoundReady();
}

// Builds one line from values alone, so equal turns give equal text. Fighter 1 striking 4 with
// ability 7 for a single critical hit of 30, without a counter, gives "1 > 4 7 1 counter -1 [hit!
// 30], 0 more". The -1 tells a missing counter from one that does 0 damage.
std::string Describe(const TurnResult& turn) {
    std::string text = fmt::format("{} > {}", turn.attackerId, turn.defenderId);
    if (const auto& attack = turn.resultTurn) {
        text += fmt::format(" {} {} counter {}", attack->attackAbilityId, attack->GetHitTimes(),
                            attack->shouldCounter ? attack->counterDamage : -1);
        for (int i = 0; i < attack->GetHitTimes(); i++) {
            const HitData& hit = *attack->GetHitDataAt(i);
            text += fmt::format(" [{}{} {}]", hit.shouldHit ? "hit" : "miss", hit.shouldCrit ? "!" : "",
                                hit.hitDamage);
        }
    }
    for (const auto& change : turn.statsChangeTriggers) {
        text += fmt::format(", {}/{} {} {}={}", change.phase, change.hitIndex, change.vexoId,
                            static_cast<int>(change.statsId), change.newValue);
    }
    for (const auto& rising : turn.statsDecorateTriggers)
        text += fmt::format(", {} says {}{}", rising.vexoId, rising.abilityId, rising.text);
    return text + fmt::format(", {} more", turn.playerStateChangeTriggers.size());
}
