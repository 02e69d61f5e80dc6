/*
 * Checks when the home scene asks for a tracking token and how a puzzle, a ban or a server error
 * puts off the next check-in. ServerTimeSignal is the clock here: a test sends a time relative to
 * `now`, lets frames run and compares the number of check-ins. The fixture opens the scene for a
 * player who has to solve a captcha but sends no time itself, so the first check-in follows from
 * the first signal of a test.
 */
#include "AtHome.h"

#include "engine/data/Base64.h"

#include "models/TrackingTokenData.h"

using testing::HasSubstr;

namespace {

class HomeTrackingCheckinTest : public AtHome {
protected:
    HomeTrackingCheckinTest() {
        // The flag and the player's setting on the server come before ComeHome, so they already
        // apply when the scene starts.
        AppFlags::EnableCaptcha = true;
        server.Command("config", Json{{"players", {{mila, {{"checkIn", {{"captcha", true}}}}}}}}.ToText());
        ComeHome();
        RunUntil(IsVerified);
    }

    static const TrackingTokenData& Tracking() { return *State().GetTrackingToken(); }
    static void SendServerTime(std::int64_t time) { SignalHub::Emit(ServerTimeSignal{time}); }
    long CountCheckins() const { return CountRequests("/tracking/captcha/checkin"); }
    // Used before checks that nothing was requested, where there is no condition to wait for. The
    // short pauses let answers from other threads reach the main thread.
    static void Wait() {
        for (int i = 0; i < 30; ++i) {
            Frame::Run();
            MainThread::WaitForPost(0.002);
        }
    }

    // Read once per test, so all its times are relative to the same second.
    const std::int64_t now = Date::Now().Seconds();
};

TEST_F(HomeTrackingCheckinTest, ThreeWrongAnswersLeadToABan) {
    SendServerTime(now);
    for (int remain = 3; remain > 0; --remain) {
        ASSERT_TRUE(Sees(ViewNames::RotateCaptcha)) << remain;
        EXPECT_EQ(Tracking().remain, remain);
        Press("submit"); // wrong, since every puzzle has to be rotated
        // Lets the answer be handled first, so that the next turn doesn't find the old puzzle.
        Frame::Run();
    }
    ASSERT_TRUE(RunUntil([] { return Tracking().state == TrackingTokenState::Banned; }));
    const long asked = CountCheckins();
    SendServerTime(now + 100);
    Wait();
    EXPECT_EQ(CountCheckins(), asked) << "the ban isn't over";
    // The ban is over at `banUntil` itself, not a second later.
    SendServerTime(Tracking().banUntil);
    EXPECT_TRUE(RunUntil([&] { return CountCheckins() > asked; }));
}

TEST_F(HomeTrackingCheckinTest, ChecksInAgainOnlyWhenTheTokenExpires) {
    SendServerTime(now);
    ASSERT_TRUE(Sees(ViewNames::RotateCaptcha));
    SendServerTime(now + 60);
    Wait();
    EXPECT_EQ(CountCheckins(), 1) << "not while the player is solving the puzzle";
    // Only the server knows the right angle, so the test makes it accept any answer.
    const std::string token = "e30." + Base64::Encode(Json{{"exp", now + 500}}.ToText()) + ".x";
    Break("/captcha/result", 200, {{"code", "ok"}, {"token", token}});
    Press("submit");
    ASSERT_TRUE(RunUntil([&] { return Tracking().trackingToken == token; }));
    // The limit is exact: the token still counts at 499 seconds and has to be replaced at 500.
    SendServerTime(now + 499);
    Wait();
    EXPECT_EQ(CountCheckins(), 1);
    SendServerTime(now + 500);
    EXPECT_TRUE(RunUntil([&] { return CountCheckins() == 2; }));
}

/// A link can open another page at any moment.
TEST_F(HomeTrackingCheckinTest, AFrozenCaptchaIsReplacedByTheNextOne) {
    SendServerTime(now);
    ASSERT_TRUE(Sees(ViewNames::RotateCaptcha));
    UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    ASSERT_TRUE(Sees(ViewNames::Settings));
    // While the puzzle was open, 60 seconds led to no new check-in. Frozen under another page, it
    // can't be solved, so here they do.
    SendServerTime(now + 60);
    ASSERT_TRUE(Sees(ViewNames::RotateCaptcha)) << "the page may need the token for a battle";
    const std::string token = "e30." + Base64::Encode(Json{{"exp", now + 500}}.ToText()) + ".x";
    Break("/captcha/result", 200, {{"code", "ok"}, {"token", token}});
    Press("submit");
    ASSERT_TRUE(RunUntil([&] { return Tracking().trackingToken == token; }));
    UIManager::Instance()->Hide(ViewNames::Settings);
    EXPECT_NE(Seen(), ViewNames::RotateCaptcha) << "the first puzzle is no longer valid";
}

TEST_F(HomeTrackingCheckinTest, WaitsAMinuteAfterAServerError) {
    Break("/captcha/checkin", 503);
    SendServerTime(now);
    ASSERT_TRUE(RunUntil([] { return Tracking().state == TrackingTokenState::Error5xx; }));
    Wait();
    // The minute has to be exceeded: 60 seconds after the error are too few, and 61 are enough.
    SendServerTime(now + 60);
    Wait();
    EXPECT_EQ(CountCheckins(), 1);
    SendServerTime(now + 61);
    EXPECT_TRUE(RunUntil([&] { return CountCheckins() == 2; }));
}

TEST_F(HomeTrackingCheckinTest, ChecksInAgainAfterAPuzzleWithoutAPicture) {
    Break("/captcha/checkin", 200, {{"code", "captcha_required"}, {"image", ""}}, 1);
    SendServerTime(now);
    EXPECT_TRUE(RunUntil([&] {
        // The time is sent again on each turn, since a signal that comes before the first answer
        // has been handled may lead to nothing.
        SendServerTime(now + 30);
        return CountCheckins() == 2;
    }));
}

TEST_F(HomeTrackingCheckinTest, DoesntCheckInWithoutCaptchasOrDuringABan) {
    AppFlags::EnableCaptcha = false;
    SendServerTime(now);
    // The flag is on again before the second signal, so there the ban alone has to prevent the
    // check-in. The one wait below covers both signals.
    AppFlags::EnableCaptcha = true;
    struct Banned : IPlayerStateClient {
        MatchMakingStateType GetStateType() const override { return MatchMakingStateType::Banned; }
    };
    Locator<IPlayerStateClient>::Set(std::make_shared<Banned>());
    SendServerTime(now);
    Wait();
    EXPECT_EQ(CountCheckins(), 0);
}

} // namespace
