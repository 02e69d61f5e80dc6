/*
 * Lets one signed-in user play a battle on the test server while another one watches it, and
 * compares the rounds that the watcher saw with the server's recording. The line is cut, the first
 * log is damaged, or the watcher joins between two rounds, and still no round may be missing or
 * appear twice. The watcher's coroutine only moves on when a test calls its Step, usually once per
 * frame, so each wait has to keep stepping it.
 */
#include "OnlineTest.h"

#include "Idler.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/WatchingBattleDataProcessor.h"
#include "engine/core/Clock.h"

#include <algorithm>

using testing::ElementsAreArray, testing::Gt, testing::SizeIs;

namespace {

template <class Processor>
class WatchedBattleTest : public OnlineTest {};
using Processors = testing::Types<PvPViewBattleDataProcessor, PvPVipViewBattleDataProcessor>;
TYPED_TEST_SUITE(WatchedBattleTest, Processors);

// Runs once for each processor. The fixture's base class depends on the type parameter here, so
// its members need "this->".
TYPED_TEST(WatchedBattleTest, ShowsEveryTurnDespiteDisconnects) {
    const auto idler = this->SignIn("0b22"), me = this->SignIn("0c33");
    this->TakeTicket(idler, "pvp");
    Idler player(this->Address(), idler.id, idler.token);
    player.Play(2);
    // Two rounds are over when the watcher joins. They will be missing from what it sees, which
    // the last comparison takes into account.
    ASSERT_TRUE(this->RunFramesUntil([&] { return player.GetRound() == 3; }));

    // A fatal failure inside Connect only leaves Connect itself, so this test has to check for it
    // in order to stop as well.
    ASSERT_NO_FATAL_FAILURE(this->Connect(me));
    EXPECT_TRUE(this->SendAndWait(BattleRequestFactory::RequestView(idler.id))->succeeded);
    const auto info = BattleGameInfo::FromJson(this->SendAndWait(BattleRequestFactory::GetGameInfo())->jData);
    EXPECT_TRUE(this->SendAndWait(BattleRequestFactory::GetRoundLog(3))->succeeded);
    // The round's log arrives as a binary message, apart from the response to the request. It must
    // be here before the line is cut, so that the battle starts with a log that it already has.
    ASSERT_TRUE(this->RunFramesUntil([&] { return this->Connector().PeekBinary(); }));
    this->PushStage(info);
    const auto breakLine = [&] {
        this->Connector().Disconnect();
        return this->RunFramesUntil([&] { return !this->Connector().IsConnected(); });
    };
    ASSERT_TRUE(breakLine()) << "while the battle's scene loads";

    TypeParam battle;
    Player watcher(battle);
    std::vector<int> dealt;
    // Collects the cards of every deal. If a log were applied again after reconnecting, a card
    // would be in here twice, and sorting puts the two next to each other.
    battle.events.onDrawCard = [&](int card, int) { dealt.push_back(card); };
    const auto watchUntil = [&](const std::function<bool()>& condition) {
        return this->RunFramesUntil([&] {
            watcher.course.Step();
            return condition();
        });
    };
    player.Play(2);
    EXPECT_TRUE(watchUntil([&] { return watcher.rounds.size() == 2; }));
    std::ranges::sort(dealt);
    EXPECT_THAT(dealt, SizeIs(Gt(7)));
    EXPECT_EQ(std::ranges::adjacent_find(dealt), dealt.end()) << "a card was dealt twice";

    // The processor for moderators polls all the time. Wait until it has just got an empty response, so that
    // it pauses before the next request.
    const double before = this->Connector().GetLastMessageTime(), end = Clock::RealTime() + 2;
    EXPECT_TRUE(watchUntil(
        [&] { return this->Connector().GetLastMessageTime() != before || Clock::RealTime() > end; }));
    // The time runs from before the move until the watcher has shown the round. It is real time,
    // not the time of the short frames, so a processor that waits too long before it asks again
    // fails.
    const double begin = Clock::RealTime();
    player.Play(1);
    EXPECT_TRUE(this->RunUntil([&] {
        Frame::Run(0.001); // In short frames, so that the server's speed doesn't matter.
        watcher.course.Step();
        return watcher.rounds.size() == 3;
    }));
    EXPECT_LT(Clock::RealTime() - begin, 0.7);

    ASSERT_TRUE(breakLine());
    player.Play(100); // The battle ends while the watcher is disconnected.
    // The watcher isn't stepped until the server knows a winner. It then has to catch up on all
    // the remaining rounds at once.
    ASSERT_TRUE(this->RunUntil([&] { return !this->GetServerBattle()["winner"].IsNone(); }));
    ASSERT_TRUE(watchUntil([&] { return watcher.IsOver(); }));

    const auto all = Replay(this->DownloadBattle());
    // Rounds count from 1 and the watcher joined in the third, so its first round is the
    // recording's item 2.
    EXPECT_THAT(watcher.rounds, ElementsAreArray(all.begin() + 2, all.end()));
}

class WatchedRoundsTest : public OnlineTest {
protected:
    /// Joins while the third round is running, and gets the log of `round` first.
    void WatchFrom(int round, bool isDamaged) {
        const auto idler = SignIn("0b22"), me = SignIn("0c33");
        TakeTicket(idler, "pvp");
        Idler player(Address(), idler.id, idler.token);
        player.Play(2);
        ASSERT_TRUE(RunFramesUntil([&] { return player.GetRound() == 3; }));

        ASSERT_NO_FATAL_FAILURE(Connect(me));
        EXPECT_TRUE(SendAndWait(BattleRequestFactory::RequestView(idler.id))->succeeded);
        const auto info = BattleGameInfo::FromJson(SendAndWait(BattleRequestFactory::GetGameInfo())->jData);
        EXPECT_TRUE(SendAndWait(BattleRequestFactory::GetRoundLog(round))->succeeded);
        const auto hasFrame = [] { return Connector().PeekBinary() != nullptr; };
        ASSERT_TRUE(RunFramesUntil(hasFrame));
        if (isDamaged) {
            // Takes the good frame out of the queue and lets the server send it again without its
            // last byte, so that reading it runs past the end.
            std::string frame = Connector().PopBinary()->data;
            frame.pop_back();
            Json bytes = Json::List();
            // A char may be signed, and a byte such as 0x80 would then be written as -128.
            for (const char byte : frame) bytes.Add(static_cast<unsigned char>(byte));
            server.Ask("/practice/say", Json{{"path", "/battle"}, {"bytes", bytes}}.ToText());
            ASSERT_TRUE(RunFramesUntil(hasFrame));
        }
        PushStage(info);

        PvPViewBattleDataProcessor battle;
        Player watcher(battle);
        player.Play(100);
        int dropped = 0;
        // The exception leaves Step, and the loop goes on with the next frame. The watcher must
        // recover by itself and get the whole log again.
        ASSERT_TRUE(RunFramesUntil([&] {
            try {
                watcher.course.Step();
            } catch (const std::out_of_range&) {
                ++dropped;
            }
            return watcher.IsOver();
        }));
        // As a number, isDamaged is 1 or 0: the damaged frame must fail exactly once, and a good
        // one never.
        EXPECT_EQ(dropped, isDamaged);
        const auto all = Replay(DownloadBattle());
        EXPECT_THAT(watcher.rounds, ElementsAreArray(all.begin() + round - 1, all.end()));
    }
};

// The first log is that of the second round, while the third is already running. The watcher has
// to ask for the third as well, and its rounds must equal the recording from item 1 on.
TEST_F(WatchedRoundsTest, ShowsBothRoundsIfJoinedBetweenThem) {
    WatchFrom(2, false);
}

TEST_F(WatchedRoundsTest, ReloadsADamagedFirstRound) {
    WatchFrom(3, true);
}

} // namespace
