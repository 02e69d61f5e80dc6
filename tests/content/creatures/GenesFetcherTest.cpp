/*
 * Asks for genes through the fetcher and runs frames by hand until answers or timeouts arrive. A
 * request's own callback notes what it heard, while the signal notes the creatures whose genes
 * were loaded. The clock is a test clock that the tests move on, so a timeout of many seconds
 * costs hardly any real time.
 */
#include "content/creatures/GenesFetcher.h"

#include "../../store/StoreTest.h"
#include "PracticeServer.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "content/creatures/FetchFightersJobs.h"
#include "engine/core/Clock.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::UnorderedElementsAre;

namespace {

class GenesFetcherTest : public StoreTest {
protected:
    GenesFetcherTest() {
        EnvironmentConfig::GraphQLPrefix = server.Address() + "/graphql-server/graphql";
        SignalHub::Bind<GenesLoadedSignal>(
            &listener, [this](const GenesLoadedSignal& one) { told.push_back(one.vexoId); });
        Clock::UseTestTime();
    }
    ~GenesFetcherTest() override { Clock::UseDeviceTime(); }

    GenesFetcher::GenesCallback Note(const std::string& id) {
        // A callback gets zero genes when none could be loaded, noted for example as "no 999999".
        return [this, id](const WideInt& genes) { heard.push_back(genes.IsZero() ? "no " + id : id); };
    }

    PracticeServer server;
    GenesFetcher fetcher;
    Object listener;
    std::vector<std::string> told;
    std::vector<std::string> heard;
};

TEST_F(GenesFetcherTest, CombinesRequestsAndTimesOut) {
    // 101 is asked for twice: both callbacks are called, but the signal comes once.
    for (const int id : {101, 102, 101}) fetcher.RequestGenes(id, Note(std::to_string(id)));
    fetcher.RequestGenes("999999", Note("999999"));
    EXPECT_THAT(heard, ElementsAre());
    // Ends with the second signal, or after 1000 frames. The unknown 999999 has not been given up
    // by then.
    for (int i = 0; i < 1000 && told.size() < 2; ++i) {
        Frame::Run(0.01);
        MainThread::WaitForPost(0.005);
    }
    EXPECT_THAT(heard, UnorderedElementsAre("101", "102", "101"));
    EXPECT_THAT(told, ElementsAre("101", "102"));

    fetcher.RequestGenes(102, Note("again"));
    EXPECT_EQ(heard.back(), "again") << "known genes need no request";
    Clock::AddTestTime(0.03); // some time has passed during the frame
    fetcher.RequestGenes("999998", Note("999998"));
    // 220 steps of 0.07 are 15.4 seconds, within which both unknown ids must be given up.
    for (int i = 0; i < 220; ++i) {
        Clock::AddTestTime(0.07);
        Frame::Run();
    }
    EXPECT_THAT(heard, IsSupersetOf({"no 999999", "no 999998"})) << "requests time out";
}

TEST_F(GenesFetcherTest, JobsCompleteEvenIfTheRequestFails) {
    EnvironmentConfig::MatchMakerPrefix = server.Address() + "/v1";
    const auto genes = std::make_shared<FetchFightersGenesJob>(std::vector<std::string>{"103"});
    genes->Start();
    ASSERT_TRUE(RunUntil([&] { return genes->GetState() == JobState::Complete; }));
    EXPECT_FALSE(GenesFetcher::GetKnownGenes("103").IsZero());

    server.Command("faults", R"({"path": "/", "do": "status", "status": 500, "times": 9})");
    const auto profiles = std::make_shared<FetchFightersDataJob>(std::vector<std::string>{"nobody"});
    profiles->Start();
    // The job ends as Complete after a failure too; HasData tells the difference.
    ASSERT_TRUE(RunUntil([&] { return profiles->GetState() == JobState::Complete; }));
    EXPECT_FALSE(profiles->HasData());
}

} // namespace
