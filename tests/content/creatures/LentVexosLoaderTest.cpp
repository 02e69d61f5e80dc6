/*
 * Loads guild and lent creatures from the practice server and measures, on the test clock, how
 * long the lists wait for the creatures' genes. `Load` starts a fetch and then runs frames, moving
 * the clock on, until the complete callback has stored the list. A list must arrive even when the
 * genes don't, together with a notice.
 */
#include "../../store/PracticeStoreTest.h"
#include "content/creatures/DelegatedVexosLoader.h"
#include "content/creatures/GuildVexosLoader.h"

namespace {

class LentVexosLoaderTest : public PracticeStoreTest {
protected:
    LentVexosLoaderTest() {
        Clock::UseTestTime();
        Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
        SignalHub::Bind<NoticeSignal>(&listener, [this](const NoticeSignal& one) { notice = one.message; });
    }
    ~LentVexosLoaderTest() override {
        Locator<GenesFetcher>::Set(nullptr);
        Clock::UseDeviceTime();
    }

    /// Loads the list into `data`. Returns how many seconds that took, at most 30.
    template <class Loader>
    static double Load(auto& data) {
        using Listener = Callback<const typename Loader::DataPtr&>;
        bool isDone = false;
        const Listener onComplete = [&](const auto& all) {
            data = all;
            isDone = true;
        };
        const Listener onPage = [](const auto&) {
            Clock::AddTestTime(0.04);
        }; // as if reading the page took time
        Loader::Instance()->Fetch(onComplete, onPage);
        const double start = Clock::RealTime();
        // Steps of 0.06 seconds make about 500 rounds at most, with a short real wait in each so
        // that answers can come in.
        while (!isDone && Clock::RealTime() < start + 30) {
            Clock::AddTestTime(0.06);
            Frame::Run();
            MainThread::WaitForPost(0.005);
        }
        return Clock::RealTime() - start;
    }

    Object listener;
    std::string notice;
};

TEST_F(LentVexosLoaderTest, LoadsCreaturesWithTheirGenes) {
    GuildVexosLoader::DataPtr pool;
    // Missing genes are given up after about 20 seconds, as the next test shows, so less than 19
    // means that they did arrive.
    EXPECT_LT(Load<GuildVexosLoader>(pool), 19);
    ASSERT_EQ(pool->items.size(), 5);
    for (const GuildVexo& one : pool->items) EXPECT_TRUE(one.vexo) << one.fighterID;

    DelegatedVexosLoader::DataPtr lent;
    EXPECT_LT(Load<DelegatedVexosLoader>(lent), 19);
    ASSERT_EQ(lent->items.size(), 1);
    EXPECT_EQ(lent->items[0].vexo->characterClass, CharacterClass::dusk);
    EXPECT_EQ(notice, "");
}

TEST_F(LentVexosLoaderTest, GivesUpOnMissingGenes) {
    // Requests for genes fail here, yet the list must still come with its five items.
    server.Command("faults", R"({"path": "/graphql-server", "do": "status", "times": 100})");
    GuildVexosLoader::DataPtr pool;
    EXPECT_NEAR(Load<GuildVexosLoader>(pool), 20, 2);
    EXPECT_EQ(pool->items.size(), 5);
    EXPECT_EQ(notice, "Timeout wait for Vexo genes");
}

} // namespace
