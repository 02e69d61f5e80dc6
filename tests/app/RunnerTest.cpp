/*
 * Tests the helpers that run code later: delayed and repeated actions, downloads with retries,
 * named timers and an event bus. Callbacks append words to a string; Run advances frames of 0.1 s
 * and returns what was appended, so the checks see both the order of the calls and the frames they
 * fall into. Downloads and requests mostly go to a local practice server.
 */
#include "app/Runner.h"

#include "PracticeServer.h"
#include "app/EventDispatcherBase.h"
#include "app/TimeScheduler.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"
#include "engine/core/Scenes.h"
#include "engine/data/Json.h"
#include "engine/net/WebRequest.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

class Idle : public Component {};

class RunnerTest : public testing::Test {
protected:
    void SetUp() override { Clock::UseTestTime(); }
    void TearDown() override {
        Frame::Shutdown();
        Clock::UseDeviceTime();
    }

    std::string story;
    Callback<> Say(const std::string& word) {
        return [this, word] { story += word; };
    }
    std::string Run(int frames) {
        for (int i = 0; i < frames; ++i) Frame::Run(0.1);
        // Also empties the string, so that the next check sees only new calls.
        return std::exchange(story, {});
    }
    /// Waits for a web request by running frames of 0.1 s. Returns the game time that has passed.
    double RunUntil(const bool& isDone) {
        const double begin = Clock::Time();
        // Gives up after 2000 frames, which are 200 s of game time, so a request that never ends
        // fails the check below instead of blocking the test.
        for (int i = 0; i < 2000 && !isDone; ++i) {
            MainThread::WaitForPost(0.002);
            Frame::Run(0.1);
        }
        EXPECT_TRUE(isDone);
        return Clock::Time() - begin;
    }
};

TEST_F(RunnerTest, RunsActionsLater) {
    // Without a delay, the action runs at once, before the next frame. Its word stays in the
    // string and is returned by the first Run below.
    Runner::RunAction(0, Say("a"));
    EXPECT_EQ(story, "a");
    Runner::RunAfterFrames(3, Say("b"));
    EXPECT_EQ(Run(2), "a");
    EXPECT_EQ(Run(1), "b");

    // Index 0 already comes in the next frame, not after a first interval. The last two calls fall
    // into the four frames at the end.
    Runner::RunInterval(0.2, 4, [&](int index) { story += std::to_string(index); });
    EXPECT_EQ(Run(1), "0");
    EXPECT_EQ(Run(1), "1");
    EXPECT_EQ(Run(4), "23");

    int tests = 0;
    // The first check succeeds on its third call, so `late` isn't run. The second never succeeds
    // and ends at its limit of 1 s, which lies after the 9 frames of the first Run and within the
    // 3 of the next.
    Runner::RunAfterCheck([&] { return ++tests == 3; }, Say("then"), nullptr, 1, Say("late"));
    Runner::RunAfterCheck([] { return false; }, Say("never"), nullptr, 1, Say("timeout"));
    EXPECT_EQ(Run(9), "then");
    EXPECT_EQ(Run(3), "timeout");
    EXPECT_THROW(Runner::CallOnMainThread(nullptr), std::invalid_argument);
}

TEST_F(RunnerTest, ActionsEndWithTheirTarget) {
    auto* target = SceneObject::Create("target")->AddComponent<Idle>();
    Runner::RunAction(0.2, Say("gone"), target);
    // Deactivating the target ends the action that is already waiting, but one that is started
    // afterwards still runs.
    target->GetObject()->SetActive(false);
    Runner::RunAction(0.2, Say("all the same"), target);
    EXPECT_EQ(Run(3), "all the same");

    Runner::RunAction(0.2, Say("gone"), target);
    Runner::RunAfterCheck([this] { return !story.empty(); }, Say("gone"), target, 1, Say("gone"));
    target->GetObject()->DestroyNow();
    // Fulfils the condition of RunAfterCheck. If that were still running, it would append `gone`
    // to this.
    story = "!";
    EXPECT_EQ(Run(3), "!") << "actions also end with a target that is switched off";
}

TEST_F(RunnerTest, RetriesDownloads) {
    // The added parameter follows a question mark or, if the address already has a query, an
    // ampersand.
    EXPECT_THAT(Runner::NoCache("http://a/b"), testing::MatchesRegex("http://a/b\\?z=[0-9]+"));
    EXPECT_THAT(Runner::NoCache("http://a/b?c"), testing::MatchesRegex("http://a/b\\?c&z=[0-9]+"));

    Log::Capture log;
    const PracticeServer server;
    // The first request for the file fails with status 500, so the text can only come from a later
    // attempt.
    server.Command("faults",
                   R"({"path": "texts.csv", "times": 1, "do": "status", "status": 500, "body": {}})");
    bool isDone = false;
    std::optional<std::string> result;
    const auto take = [&](const std::optional<std::string>& text) {
        result = text;
        isDone = true;
    };
    Runner::DownloadText(server.Address() + "/content/texts.csv", take, {}, 2);
    EXPECT_GE(RunUntil(isDone), 2);
    EXPECT_TRUE(result);

    isDone = false;
    // No server is expected at this port, so all attempts fail. The final call of `take` then
    // replaces the text of the first download with an empty result.
    Runner::DownloadFile("http://127.0.0.1:1/none", take, 3);
    EXPECT_NEAR(RunUntil(isDone), 10, 2) << "2 + 3 + 5 seconds between the attempts";
    EXPECT_FALSE(result);

    isDone = false;
    const std::string address = server.Address() + "/v2/public/auth/login";
    Runner::PostRequest(address, Json{{"email", "nobody"}},
                        [&](const std::string& asked, WebRequest& request) {
                            EXPECT_EQ(asked, address);
                            // A refused login must reach the callback as well, with its error
                            // status.
                            EXPECT_GE(request.Answer().status, 400);
                            isDone = true;
                        });
    RunUntil(isDone);
}

TEST_F(RunnerTest, SchedulesTimersByName) {
    using enum TimeScheduleMode;
    TimeScheduler::Schedule(Say("a"), 0);
    EXPECT_EQ(story, "") << "not before Schedule returns";
    EXPECT_EQ(Run(1), "a");

    TimeScheduler::Schedule(Say("a"), 0.2, "x");
    // Stack lets timers share a name, so both timers of `x` run, in the order in which they were
    // scheduled.
    TimeScheduler::Schedule(Say("b"), 0.2, "x", Stack);
    TimeScheduler::Schedule(Say("c"), 0.2, "y");
    EXPECT_EQ(Run(3), "abc");

    TimeScheduler::Schedule(Say("a"), 0.2, "x");
    // CleanOld removes the waiting `a` without running it. TriggerOld then runs the waiting `b` at
    // once and replaces it, which leaves only `c` for the frames below.
    TimeScheduler::Schedule(Say("b"), 0.2, "x", CleanOld);
    TimeScheduler::Schedule(Say("c"), 0.2, "x", TriggerOld);
    EXPECT_EQ(std::exchange(story, {}), "b");
    TimeScheduler::Cancel(TimeScheduler::Schedule(Say("d"), 0.2));
    EXPECT_EQ(Run(3), "c");

    TimeScheduler::Schedule(Say("old"), 0.2, "x");
    Scenes::Add("Next", [] {});
    Scenes::Load("Next");
    EXPECT_EQ(Run(1), "");
    // If the old timer had outlived its scene, TriggerOld would run it here, and `old` would come
    // before `new`.
    TimeScheduler::Schedule(Say("new"), 0.2, "x", TriggerOld);
    EXPECT_EQ(Run(3), "new") << "timers end with their scene";
}

TEST(EventDispatcherBaseTest, CallsOnlyLivingListeners) {
    class Listener : public Object {
    public:
        void OnScore(const Any& payload) { score += payload.Get<int>(); }
        int score = 0;
    };
    Listener a;
    auto b = std::make_unique<Listener>();
    EventDispatcherBase bus;
    const EventDispatcherBase::Handler ofA(&a, &Listener::OnScore);
    // Event 0 counts as no event: despite this registration, the 1000 dispatched to it below must
    // not reach the score.
    bus.AddListener(0, ofA);
    bus.AddListener(7, ofA);
    bus.AddListener(7, {b.get(), &Listener::OnScore});
    // Registering the same handler twice isn't merged. The first dispatch of event 7 calls it
    // twice and gives 2; RemoveListener takes away one registration, so the next dispatch adds
    // just 1 and gives 3.
    bus.AddListener(7, ofA);
    bus.Dispatch(0, 1000);
    bus.Dispatch(8, 1000);
    // This listener is destroyed while still registered, and the next dispatch must skip it.
    b.reset();
    bus.Dispatch(7, 1);
    EXPECT_EQ(a.score, 2);
    bus.RemoveListener(7, ofA);
    bus.Dispatch(7, 1);
    EXPECT_EQ(a.score, 3);
    bus.RemoveAllListeners();
    bus.Dispatch(7, 1);
    EXPECT_EQ(a.score, 3);
}

} // namespace
