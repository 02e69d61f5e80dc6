/*
 * Runs the analytics manager against a local HTTP server and checks what it posts, when, and what
 * it keeps on disk. Tests queue events, advance the game clock in steps of a tenth of a second,
 * and then read the server's request log. Game time and real time are kept apart: timers move with
 * the frames, while network answers are awaited in real time with frames of length zero. The
 * manager and its settings are global, so the fixture sets them up before each test and takes them
 * down afterwards.
 */
#include "app/analytics/AnalyticManager.h"

#include "../../engine/net/LoopbackServer.h"
#include "../../engine/platform/FreshFolder.h"
#include "PracticeServer.h"
#include "ProjectFiles.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/EnvironmentConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"
#include "engine/data/Json.h"
#include "engine/platform/Preferences.h"
#include "engine/stage/Stage.h"

#include <gmock/gmock.h>

#include <set>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

namespace {

class AnalyticManagerTest : public FreshFolder {
protected:
    // The server is a member, so it is already running when this body asks for its address. The
    // address must be set before a test calls `Start`. The version code reappears in each event's
    // `build_version`.
    AnalyticManagerTest() {
        Clock::UseTestTime();
        Resources::AddFolder(ProjectFile("assets"));
        EnvironmentConfig::DataTrackingPrefix = server.Address() + "/tracking";
        EnvironmentConfig::VersionCode = "1.2.45-linux";
    }
    // Members are destroyed after this body, so the server still exists while the manager is being
    // shut down.
    ~AnalyticManagerTest() override {
        Frame::Shutdown();
        Resources::ClearFolders();
        Preferences::DeleteAll();
        Clock::UseDeviceTime();
    }

    // An empty user initialises the manager but identifies nobody, a state in which events are
    // expected to wait.
    static void Start(const std::string& user = "0xabc") {
        AnalyticManager::InitManager("key");
        if (!user.empty()) AnalyticManager::IdentifyCustomUser({{"user_id", user}, {"vantu_address", user}});
    }
    // Imitates quitting and launching again. The test's folder is left alone, so the new manager
    // finds the events that the old one stored.
    static void Restart() {
        Frame::Shutdown();
        Start();
    }
    static void Track(const std::string& name) { AnalyticManager::AddTrackEvent({{"event", name}}); }

    /// Advances the game time by `seconds`, in hardly any real time.
    static void Run(double seconds) {
        // The margin absorbs the rounding errors of adding 0.1. A hundred additions give slightly
        // less than 10, so without the margin `Run(10)` would run 101 frames instead of 100.
        for (double time = 0; time < seconds - 0.001; time += 0.1) Frame::Run(0.1);
    }

    /// Waits without advancing the game time until the service has received `count` posts. Returns the names
    /// of the events in each post.
    std::vector<std::vector<std::string>> Posts(std::size_t count) {
        // The log is read from its beginning in each round, so `count` is the total since the test
        // began, not the number of new posts. `events` is rebuilt along with the names and holds
        // the events of all posts in one list. If too few posts arrive, the loop gives up and
        // returns what there is, so callers have to check the size.
        std::vector<std::vector<std::string>> posts;
        for (int i = 0; i < 1000; ++i) {
            posts.clear();
            events.clear();
            const Json log = Json::Parse(server.Ask("/practice/log").body);
            for (const Json& request : log.Items()) {
                if (request["path"].Text() != "/tracking/track") continue;
                posts.emplace_back();
                for (const Json& event : request["body"]["events"].Items()) {
                    events.push_back(event);
                    posts.back().push_back(event["data"]["event"].Text());
                }
            }
            // Gives the network thread a moment, then handles what it delivered. A frame of length
            // zero leaves retry and heartbeat timers where they are.
            MainThread::WaitForPost(0.002);
            Frame::Run(0);
            if (posts.size() >= count) break;
        }
        // Let the response to the last post arrive, too.
        for (int i = 0; i < 50; ++i) {
            MainThread::WaitForPost(0.002);
            Frame::Run(0);
        }
        return posts;
    }
    // The manager's queue as stored on disk, or "none" if the file can't be read.
    std::string Stored() const { return Files::Read(root + "/analytic_data.json").value_or("none"); }

    PracticeServer server;
    std::vector<Json> events;
};

// An event tracked before `InitManager` is expected to be lost. The scene was loaded before the
// start as well, but it is still reported, after the events that were added directly.
TEST_F(AnalyticManagerTest, SendsEvents) {
    Scenes::Add("Arena", [] {});
    Scenes::Load("Arena");
    Frame::Run(0.1);
    Track("before the start");
    Start();
    AnalyticManager::AddTrackEvent(AnalyticsEvents::MatchMaking("pvp", "queue:ok"));
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-shop"));
    // The query must be cut off before the address is reported, because it can carry credentials.
    // The expected `api` value below ends at the path.
    SignalHub::Emit(RequestFailedSignal{"https://host/path?token=secret", "POST", 1.5, 500});
    Run(0.1);

    EXPECT_THAT(Posts(1), ElementsAre(ElementsAre("identify", "match-making", "pop:home-shop", "api-error",
                                                  "s_Arena")));
    const Json identify = events[0]["data"];
    EXPECT_EQ(events[0]["type"].Text(), "Identify");
    EXPECT_EQ(identify["vantu_address"].Text(), "0xabc");
    EXPECT_EQ(identify["user_properties"]["user_id"].Text(), "0xabc");

    // A copy, because the values that differ between runs are blanked after their own checks. The
    // remaining text can then be compared exactly, including the order of the keys. The timestamp
    // is predictable thanks to the test clock, and the offset is 2 because `identify` was the
    // session's first event.
    Json match = events[1];
    EXPECT_THAT(match["data"]["uuid"].Text(), testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-"
                                                                    "[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    match.Edit("data").Set("uuid", "");
    EXPECT_EQ(match["data"]["session_id"], identify["session_id"]);
    match.Edit("data").Set("session_id", "");
    match.Edit("data").Set("internet_type", "");
    EXPECT_EQ(match.ToText(),
              R"({"type":"Track","data":{"event":"match-making","action_properties":{"mode":"pvp",)"
              R"("status":"queue:ok"},"action":"match-making","uuid":"","timestamp":"2023-11-14 22:13:20",)"
              R"("session_id":"","offset":2,"user_id":"0xabc","build_version":"production:1.2.45-linux",)"
              R"("internet_type":""}})");
    EXPECT_EQ(events[2]["data"]["screen"].Text(), "pop:home-shop");
    EXPECT_EQ(events[3]["data"]["action_properties"].ToText(),
              R"({"api":"https://host/path","method":"POST","request_time":1.5,"status_code":500})");
    // Events leave the stored queue once they have been delivered.
    EXPECT_THAT(Stored(), HasSubstr(R"("listEventDatas":[])"));
}

TEST_F(AnalyticManagerTest, AuthenticatesWithItsKey) {
    // Declared before the service whose handler writes to it, so it outlives the service.
    std::string heard;
    LoopbackServer service(Http([&](HttpExchange& exchange) {
        heard = exchange.Header("Authorization") + " " + exchange.Header("Content-Type");
        exchange.Answer(200);
    }));
    // Replaces the fixture's address before the manager starts, so that the posts reach the
    // handler above.
    EnvironmentConfig::DataTrackingPrefix = service.Url("");
    Start();
    Frame::Run(0.1);
    EXPECT_TRUE(RunUntil([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, "Basic a2V5Og== application/json");
}

// Covers two refusals: an empty key with a usable address, then a key with an unencrypted address
// on another host. The message about the address must not reveal the key.
TEST_F(AnalyticManagerTest, StaysOffWithoutKeyOrSafeAddress) {
    const Log::Capture log;
    AnalyticManager::InitManager("");
    EnvironmentConfig::DataTrackingPrefix = "http://tracking.example";
    AnalyticManager::InitManager("secret");
    EXPECT_FALSE(AnalyticManager::InstanceExists());
    EXPECT_TRUE(log.Contains("AnalyticManager invalid endpoint"));
    EXPECT_FALSE(log.Contains("secret"));
}

TEST_F(AnalyticManagerTest, SendsAHeartbeatWhenIdle) {
    Start();
    Run(0.1);
    Posts(1);
    // Down and up get a frame each, and the three pairs must count as three presses, not six.
    for (int i = 0; i < 3; ++i) {
        Stage::Inject({.type = InputEvent::Type::PointerDown});
        Frame::Run(0.1);
        Stage::Inject({.type = InputEvent::Type::PointerUp});
        Frame::Run(0.1);
    }
    Run(10);
    EXPECT_THAT(Posts(2).back(), ElementsAre("heartbeat"));
    const Json beat = events.back()["data"]["action_properties"];
    EXPECT_EQ(beat["totalPressed"].Integer(), 3);
    // The press counter starts again with each heartbeat, so a second idle period reports 0.
    Run(10);
    Posts(3);
    EXPECT_EQ(events.back()["data"]["action_properties"]["totalPressed"].Integer(), 0);
    EXPECT_GT(events.back()["data"]["action_properties"]["lastBeatTimestamp"].Integer(),
              beat["lastBeatTimestamp"].Integer());
}

// The retries wait 2 and then 4 seconds of game time. Each wait is checked from both sides: after
// 1.8 seconds there is still one post, after 2.1 there are two; after 3.8 more there are still
// two, after 4.1 there are three. The events stay on disk until an attempt succeeds.
TEST_F(AnalyticManagerTest, TriesThreeTimes) {
    const Log::Capture log;
    server.Command("faults", R"({"path": "/track", "times": 2, "do": "status", "status": 500})");
    Start();
    Run(0.1);
    EXPECT_THAT(Posts(1), SizeIs(1));
    Run(1.8);
    EXPECT_THAT(Posts(1), SizeIs(1));
    Run(0.3);
    EXPECT_THAT(Posts(2), SizeIs(2));
    Run(3.8);
    EXPECT_THAT(Posts(2), SizeIs(2));
    EXPECT_THAT(Stored(), HasSubstr("identify"));
    Run(0.3);
    auto posts = Posts(3);
    ASSERT_THAT(posts, SizeIs(3));
    EXPECT_EQ(posts[0], posts[2]);
    EXPECT_THAT(Stored(), HasSubstr(R"("listEventDatas":[])"));

    // Now all three attempts fail. The queue must be empty anyway, because events are given up
    // after the third attempt.
    server.Command("faults", R"({"path": "/track", "times": 3, "do": "status", "status": 503})");
    Track("unlucky");
    Run(10);
    Posts(4);
    Run(2.1);
    Posts(5);
    Run(4.1);
    Posts(6);
    EXPECT_THAT(Stored(), HasSubstr(R"("listEventDatas":[])"));
    EXPECT_TRUE(log.Contains("analytic retry 2"));
}

TEST_F(AnalyticManagerTest, SendsNothingTwice) {
    // The delay is in real time, while `Run` takes hardly any. So 20 seconds of game time pass
    // with the first post still unanswered, and its events must not be sent again meanwhile.
    server.Command("faults", R"({"path": "/track", "times": 1, "do": "delay", "seconds": 0.3})");
    Start();
    for (int i = 0; i < 400; ++i) Track("flood");
    Run(0.1);
    Track("later");
    Run(10);
    Run(10);
    const auto posts = Posts(2);
    std::vector<std::size_t> sizes;
    for (const auto& post : posts) sizes.push_back(post.size());
    // One `identify`, 400 floods and one later event make 402, split into a full post of 300 and
    // the remaining 102.
    EXPECT_THAT(sizes, testing::UnorderedElementsAre(300, 102));
    std::set<std::string> uuids;
    for (const Json& event : events) EXPECT_TRUE(uuids.insert(event["data"]["uuid"].Text()).second);
}

TEST_F(AnalyticManagerTest, KeepsEventsForTheNextRun) {
    // The stored file breaks off in the middle of its JSON, as after an interrupted write. The
    // manager must start regardless and replace it.
    Place("analytic_data.json", R"({"listEventDatas": [{"type": "Tr)");
    Start("");
    Track("nobody is known");
    Run(30);
    Restart();
    Run(0.1);
    EXPECT_THAT(Posts(1)[0], ElementsAre("nobody is known", "identify"));
}

// Identifying the same player again continues the session, so the offsets run 1, 2, 3. Another
// player gets a new session, whose offsets start at 1.
TEST_F(AnalyticManagerTest, StartsASessionForEachPlayer) {
    Start("first");
    Track("a");
    Start("first");
    Start("second");
    Track("b");
    Frame::Run(0.1);
    // Read straight after one frame, before any response has been handled, so all five events are
    // still in the file.
    const Json stored = Json::Parse(Stored())["listEventDatas"];
    ASSERT_EQ(stored.Count(), 5u);
    const auto session = [&](std::size_t index) { return stored[index]["data"]["session_id"].Text(); };
    std::vector<std::int64_t> offsets;
    for (const Json& event : stored.Items()) offsets.push_back(event["data"]["offset"].Integer());
    EXPECT_THAT(offsets, ElementsAre(1, 2, 3, 1, 2));
    EXPECT_EQ(session(0), session(2));
    EXPECT_NE(session(2), session(3));
    EXPECT_EQ(session(3), session(4));
}

TEST(AnalyticsEventsTest, AbsentValuesAreNullOrMinusOne) {
    EXPECT_EQ(AnalyticsEvents::BattleStart("pvp", "id", "1", {}, {}).ToText(),
              R"({"event":"battle-start","action_properties":{"battle_type":"pvp","battle_id":"id",)"
              R"("vexo_0":"1","vexo_1":null,"vexo_2":null}})");
    // A result of 0 is a real value and must stay distinguishable from an absent one, which
    // becomes -1.
    const Json card =
        AnalyticsEvents::PlayCard("id", 1, "2", "3", 4, 5, "6", true, 0, {})["action_properties"];
    EXPECT_EQ(card["result_hp"].Integer(), 0);
    EXPECT_EQ(card["result_last_stand"].Integer(), -1);
}

} // namespace
