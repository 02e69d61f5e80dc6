/*
 * Checks the order in which jobs report start, progress, completion and failure, alone and in
 * sequences. Small jobs and the listeners attached by `Start` append words to one shared string,
 * which the tests compare as a whole. This shows how the work and the events interleave, also
 * across frames.
 */
#include "app/kit/SequenceJobs.h"

#include "engine/core/Clock.h"
#include "engine/core/Frame.h"

#include <gtest/gtest.h>

namespace {

// Shared by all jobs and listeners, so it must be emptied between tests.
std::string story;

// Completes within `Execute`. The weight determines its share of a sequence's progress.
class Work : public Job {
public:
    explicit Work(float weight = 1)
        : weight(weight) {}
    float GetWeight() const override { return weight; }

protected:
    void Execute() override { story += "work "; }

private:
    float weight;
};

// Suspends once before it finishes, so it can't complete within `Start`.
class SlowWork : public CoroutineJob {
protected:
    Routine ExecuteCoroutine() override {
        co_await NextFrame();
        story += "slow ";
    }
};

class Broken : public Job {
protected:
    void Execute() override { throw std::runtime_error("out of paper"); }
};

// Fails without an exception, unlike `Broken`.
class GivesUp : public Job {
protected:
    void Execute() override { Fail(); }
};

// Throws after a suspension, so the exception arises in a later frame and not during the call of
// `Start`.
class BrokenLater : public CoroutineJob {
protected:
    Routine ExecuteCoroutine() override {
        co_await NextFrame();
        throw std::runtime_error("out of ink");
    }
};

class JobTest : public testing::Test {
protected:
    void SetUp() override { Clock::UseTestTime(); }
    void TearDown() override {
        Frame::Shutdown();
        story.clear();
    }

    /// Starts the job and records its events in `story`.
    static void Start(const std::shared_ptr<Job>& job) {
        // The listeners must be attached before the start, because a job without suspensions has
        // already completed when `Start` returns.
        job->onStart.Add([](Job&) { story += "start "; });
        job->onProgressed.Add([](Job&, float value) { story += fmt::format("{} ", value); });
        job->onCompleted.Add([](Job&) { story += "completed "; });
        job->onFailed.Add([](Job&) { story += "failed "; });
        job->Start();
    }
    static std::shared_ptr<SequenceJobs> Sequence(std::vector<std::shared_ptr<Job>> jobs) {
        auto sequence = std::make_shared<SequenceJobs>();
        sequence->Add(std::move(jobs));
        return sequence;
    }
    // Empties the story as well, so that the next check sees only what was added since.
    static std::string Take() { return std::exchange(story, {}); }
};

TEST_F(JobTest, ReportsItsProgress) {
    Start(std::make_shared<Work>());
    EXPECT_EQ(Take(), "0 start work 1 completed ");

    Start(Sequence({}));
    EXPECT_EQ(Take(), "0 start 1 completed ");

    Start(Sequence({std::make_shared<Work>(), std::make_shared<Work>(3)}));
    // With weights 1 and 3, the first job accounts for 1/4. The repeated 0.25 is the second job
    // reporting its own 0, and the repeated 1 is the sequence's own completion after that of its
    // last job.
    EXPECT_EQ(Take(), "0 start 0 work 0.25 0.25 work 1 1 completed ") << "by weight, within one frame";
}

TEST_F(JobTest, WaitsForSlowJobs) {
    Start(Sequence({std::make_shared<SlowWork>(), std::make_shared<Work>()}));
    // The second 0 comes from the slow job's start. Nothing more may happen before a frame runs.
    EXPECT_EQ(Take(), "0 start 0 ");
    Frame::Run(0.1);
    Frame::Run(0.1);
    EXPECT_EQ(Take(), "slow 0.5 0.5 work 1 1 completed ");
}

TEST_F(JobTest, ReportsFailures) {
    Log::Capture log;
    Start(Sequence({std::make_shared<Broken>(), std::make_shared<Work>()}));
    // No "work" appears, because a failure ends the sequence before its next job.
    EXPECT_EQ(Take(), "0 start 0 failed ");
    EXPECT_TRUE(log.Contains("out of paper"));

    Start(std::make_shared<GivesUp>());
    EXPECT_EQ(Take(), "0 start failed ");

    // The failure has to pass through the inner sequence to the outer one, which then reports it
    // once and skips its remaining job. Both extra zeros are starts that were passed on: the inner
    // sequence's and its job's.
    Start(Sequence({Sequence({std::make_shared<BrokenLater>()}), std::make_shared<Work>()}));
    for (int i = 0; i < 4; ++i) Frame::Run(0.1);
    EXPECT_EQ(Take(), "0 start 0 0 failed ");
    EXPECT_TRUE(log.Contains("out of ink"));
}

} // namespace
