#include "AtHome.h"

#include "engine/data/Base64.h"

#include "models/TrackingTokenData.h"

using testing::HasSubstr;

namespace {

class HomeTrackingCheckinTest : public AtHome {
protected:
    HomeTrackingCheckinTest() {
        AppFlags::EnableCaptcha = true;
        server.Command("config", Json{{"players", {{mila, {{"checkIn", {{"captcha", true}}}}}}}}.ToText());
        ComeHome();
        RunUntil(IsVerified);
    }

    static const TrackingTokenData& Tracking() { return *State().GetTrackingToken(); }
    static void Tell(std::int64_t time) { SignalHub::Emit(ServerTimeSignal{time}); }
    long CountCheckins() const { return CountRequests("/tracking/captcha/checkin"); }
    static void Wait() {
        for (int i = 0; i < 30; ++i) {
            Frame::Run();
            MainThread::WaitForPost(0.002);
        }
    }

    const std::int64_t now = Date::Now().Seconds();
};

TEST_F(HomeTrackingCheckinTest, ThreeWrongAnswersBan) {
    Tell(now);
    for (int remain = 3; remain > 0; --remain) {
        ASSERT_TRUE(Sees(ViewNames::RotateCaptcha)) << remain;
        EXPECT_EQ(Tracking().remain, remain);
        Press("submit"); // no puzzle stands upright at first
        Frame::Run();
    }
    ASSERT_TRUE(RunUntil([] { return Tracking().state == TrackingTokenState::Banned; }));
    const long asked = CountCheckins();
    Tell(now + 100);
    Wait();
    EXPECT_EQ(CountCheckins(), asked) << "the ban goes on";
    Tell(Tracking().banUntil);
    EXPECT_TRUE(RunUntil([&] { return CountCheckins() > asked; }));
}

TEST_F(HomeTrackingCheckinTest, ARightAnswerLastsUntilItsTokenEnds) {
    Tell(now);
    ASSERT_TRUE(Sees(ViewNames::RotateCaptcha));
    Tell(now + 60);
    Wait();
    EXPECT_EQ(CountCheckins(), 1) << "while he solves it";
    // Only the server knows which way is up, so this answer is put in its mouth.
    const std::string token = "e30." + Base64::Encode(Json{{"exp", now + 500}}.ToText()) + ".x";
    Break("/captcha/result", 200, {{"code", "ok"}, {"token", token}});
    Press("submit");
    ASSERT_TRUE(RunUntil([&] { return Tracking().trackingToken == token; }));
    Tell(now + 499);
    Wait();
    EXPECT_EQ(CountCheckins(), 1);
    Tell(now + 500);
    EXPECT_TRUE(RunUntil([&] { return CountCheckins() == 2; }));
}

TEST_F(HomeTrackingCheckinTest, AServiceThatIsDownIsLeftAloneForAMinute) {
    Break("/captcha/checkin", 503);
    Tell(now);
    ASSERT_TRUE(RunUntil([] { return Tracking().state == TrackingTokenState::Error5xx; }));
    Wait();
    Tell(now + 60);
    Wait();
    EXPECT_EQ(CountCheckins(), 1);
    Tell(now + 61);
    EXPECT_TRUE(RunUntil([&] { return CountCheckins() == 2; }));
}

TEST_F(HomeTrackingCheckinTest, APuzzleWithoutAPictureDoesntEndTheCheckIns) {
    Break("/captcha/checkin", 200, {{"code", "captcha_required"}, {"image", ""}}, 1);
    Tell(now);
    EXPECT_TRUE(RunUntil([&] {
        Tell(now + 30);
        return CountCheckins() == 2;
    }));
}

TEST_F(HomeTrackingCheckinTest, NobodyIsAskedWithoutReason) {
    AppFlags::EnableCaptcha = false;
    Tell(now);
    AppFlags::EnableCaptcha = true;
    struct Banned : IPlayerStateClient {
        MatchMakingStateType GetStateType() const override { return MatchMakingStateType::Banned; }
    };
    Locator<IPlayerStateClient>::Set(std::make_shared<Banned>());
    Tell(now);
    Wait();
    EXPECT_EQ(CountCheckins(), 0);
}

} // namespace
