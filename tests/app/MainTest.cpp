/*
 * Runs the app's main component through simulated scenes on a test clock: from launch through
 * loading and a change of scene to quitting, then the trusted server time, log channels and
 * preloaded scenes. Start hooks, scenes and helper components append to one shared list, whose
 * order the first test checks. The fixture clears this list before it starts the first scene, and
 * shuts the frame loop down after each test.
 */
#include "app/Main.h"

#include "../engine/platform/FreshFolder.h"
#include "app/Runner.h"
#include "app/kit/SequenceJobs.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/SceneNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"
#include "models/LocalPlayerProfile.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

namespace {

using testing::ElementsAre;

std::vector<std::string> story;

const Scenes::StartHook before(Scenes::StartHook::BeforeFirstScene, [] { story.emplace_back("before"); });
const Scenes::StartHook after(Scenes::StartHook::AfterFirstScene, [] { story.emplace_back("after"); });

class Guest : public SingletonComponent<Guest> {
public:
    // Ends with its scene, so the next call of Instance creates another guest, which records the
    // name of the new scene.
    static constexpr SingletonAttribute singleton{.destroyOnLoad = true};

protected:
    void InitManager() override { story.push_back("guest of " + Scenes::GetActiveName()); }
};

/// A component of the first scene that receives the server's time.
class Splash : public Component {
public:
    void OnServerTime(const ServerTimeSignal& signal) {
        // The signal comes from another thread, but by way of Runner::CallOnMainThread, so it must
        // arrive on the main one.
        EXPECT_TRUE(MainThread::IsCurrent());
        Main::RecordServerTime(signal.serverUnixTimeS);
    }

protected:
    void OnCreated() override {
        story.push_back("splash");
        SignalHub::Bind<ServerTimeSignal>(this, &Splash::OnServerTime);
    }
};

class WaitJob : public CoroutineJob {
protected:
    Routine ExecuteCoroutine() override { co_await Frames(3); }
};

class MainTest : public FreshFolder {
protected:
    void SetUp() override {
        // Read as milliseconds, this is the 1'000'000 s that the first test expects as the server
        // time.
        Clock::UseTestTime(1'000'000'000);
        story.clear();
        Scenes::Add(SceneNames::Splash, [] { SceneObject::Create("splash")->AddComponent<Splash>(); });
        Scenes::Add(SceneNames::Home, [] { story.emplace_back("home"); });
        Scenes::Start(SceneNames::Splash);
    }
    void TearDown() override {
        Frame::Shutdown();
        Clock::UseDeviceTime();
    }
};

TEST_F(MainTest, LivesFromLaunchToQuit) {
    EXPECT_THAT(story, ElementsAre("before", "splash", "after"));
    const Ref<Main> main = Scenes::Find("Main Singleton")->GetComponent<Main>();
    EXPECT_EQ(Main::Instance(), main);
    Frame::Run(0.1);

    // Jobs behind a loading screen
    std::vector<float> progress;
    auto loading = std::make_shared<SequenceJobs>();
    loading->Add({std::make_shared<WaitJob>(), std::make_shared<WaitJob>()});
    loading->onProgressed.Add([&](Job&, float value) { progress.push_back(value); });
    loading->onCompleted.Add([](Job&) { Main::LoadScene(SceneNames::Home); });
    loading->Start();
    // Drops the test's own reference. The sequence must stay alive without it until its jobs are
    // done, or the home scene would never be loaded.
    loading.reset();

    // A signal from another thread
    std::thread([] { Runner::CallOnMainThread([] { SignalHub::Emit(ServerTimeSignal{5000}); }); }).join();
    // The thread has ended, but its call waits for the next frame, so the time is still the one
    // from the test clock.
    EXPECT_EQ(Main::TrustedServerUnixTimeS(), 1'000'000);
    Frame::Run(0.1);
    EXPECT_EQ(Main::TrustedServerUnixTimeS(), 5000);

    // The next scene: some singletons survive the change, others end with their scene
    story.clear();
    const Ref<Guest> guest = Guest::Instance();
    // The two jobs wait for 3 frames each, and the other frames leave room for the scene change.
    for (int i = 0; i < 8; ++i) Frame::Run(0.1);
    // With two jobs, the progress moves in halves: from 0 to 0.5 and then to 1.
    EXPECT_THAT(progress, ElementsAre(0, 0, 0.5f, 0.5f, 1, 1));
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::Home);
    EXPECT_TRUE(Main::IsInHome());
    EXPECT_FALSE(guest);
    EXPECT_TRUE(Guest::Instance());
    EXPECT_THAT(story, ElementsAre("guest of Splash", "home", "guest of Home"));
    EXPECT_EQ(Main::Instance(), main);

    Frame::Quit();
    EXPECT_TRUE(Main::IsApplicationQuitting());
    EXPECT_FALSE(Main::IsInHome());
    Frame::Shutdown();
    EXPECT_FALSE(Main::InstanceExists());
}

TEST_F(MainTest, TrustsTheServerTimeForEightSeconds) {
    // The ban ends 8 s after the clock's start, which is as far as the trusted time advances
    // without a new record. After 60 s that end is just reached, and the ban is over.
    LocalPlayerProfile::Instance()->SetDeviceBanSecExpired(1'000'008);
    EXPECT_FALSE(LocalPlayerProfile::Instance()->IsDeviceBanned())
        << "the server time isn't known before the first frame";
    Frame::Run(0);
    EXPECT_TRUE(LocalPlayerProfile::Instance()->IsDeviceBanned());
    Clock::AddTestTime(60);
    EXPECT_FALSE(LocalPlayerProfile::Instance()->IsDeviceBanned());

    Main::RecordServerTime(777);
    // From the recorded 777, 3 s lead to 780. Another 57 s make 60 in all, but only 8 of them
    // count, which gives 785. Going back by 160 s puts the clock before the record, and the result
    // doesn't fall below 777.
    for (const auto& [move, time] : {std::pair(3, 780), {57, 785}, {-160, 777}}) {
        Clock::AddTestTime(move);
        EXPECT_EQ(Main::TrustedServerUnixTimeS(), time) << move;
    }
}

TEST_F(MainTest, LogsOnlyOnOpenChannels) {
    Log::Capture log;
    Main::Log("closed {}", 1);
    Main::LogWarning(LogChannel::Audio, "closed");
    // Both the default channel and Audio are closed at first, so neither message is logged.
    EXPECT_EQ(log.Text(), "");
    Main::SetLogging(LogChannel::Audio, true);
    Main::LogWarning(LogChannel::Audio, "open {}", 2);
    // Closed again, so that the channel doesn't stay open for other tests.
    Main::SetLogging(LogChannel::Audio, false);
    EXPECT_TRUE(log.Contains("open 2"));
    Main::AutomationTag("shop");
    EXPECT_EQ(Main::GetAutomationStats().pendingAutomationTag, "shop");
}

TEST_F(MainTest, PreloadedScenesWaitUntilActivationIsAllowed) {
    const Log::Capture log;
    // An unknown scene is reported in the log instead of by an exception, and PreloadScene returns
    // nothing to wait for.
    Main::LoadScene("Nowhere");
    EXPECT_TRUE(log.Contains("Can not load scene: Nowhere"));
    EXPECT_FALSE(Main::PreloadScene("Nowhere"));
    const auto load = Main::PreloadScene(SceneNames::Home);
    for (int i = 0; i < 3; ++i) Frame::Run(0.1);
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::Splash);
    EXPECT_FALSE(Main::IsInHome()) << "the new scene isn't active yet";
    // The three frames before this didn't activate the scene. Once it is allowed, a single frame
    // is enough.
    load->allowActivation = true;
    Frame::Run(0.1);
    EXPECT_TRUE(Main::IsInHome());
}

} // namespace
