/*
 * Requests recorded battles and watches them in the battle scene until the result or the end of
 * the recording. Request puts a recording where the controller keeps downloaded copies and returns
 * the controller's answer; Watch then starts the scene and runs frames until something ends it.
 * Two tests use the test server: one for a live battle that a replay must not replace, the other
 * for a recording with several scenes. A recording has to be accepted by Request before Watch can
 * play it.
 */
#include "battle/replay/BattleReplayController.h"

#include "../net/OnlineTest.h"

#include "Hands.h"
#include "app/audio/AudioManager.h"
#include "app/kit/Locator.h"
#include "app/util/CommonUtil.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "battle/presentation/FighterProvider.h"
#include "config/SceneNames.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"
#include "engine/platform/Files.h"
#include "engine/stage/Stage.h"
#include "mixer/Mixer.h"
#include "models/LocalPlayerProfile.h"
#include "ui/figures/BattleObjectFactory.h"

namespace {

/// A player who wants to watch a replay, in the real scene.
class BattleReplayTest : public OnlineTest {
protected:
    // The services are registered before any scene starts, because the battle scene is built from
    // them. The home, loading and transitioning scenes are empty, since the tests only ask which
    // one is active.
    void SetUp() override {
        OnlineTest::SetUp();
        Stage::SetSize({1920, 1080});
        Mixer::Init();
        Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
        const auto factory = std::make_shared<BattleObjectFactory>();
        factory->AddProvider(std::make_unique<FighterProvider>());
        Locator<BattleObjectFactory>::Set(factory);
        Locator<IAudioService>::Set(AudioManager::Instance());
        for (const char* name : {SceneNames::Home, SceneNames::Loading, SceneNames::Transitioning})
            Scenes::Add(name, [] {});
        Scenes::Add(SceneNames::CardBattle, [] { Layout::Get("scenes/CardBattleV2")->CreateScene(); });
        Scenes::Start(SceneNames::Home);
    }
    // The services are released before the base class takes down what they may still use.
    void TearDown() override {
        Locator<IAudioService>::Set(nullptr);
        Locator<BattleObjectFactory>::Set(nullptr);
        Locator<GenesFetcher>::Set(nullptr);
        OnlineTest::TearDown();
    }

    /// Requests a recording that has already been downloaded. Returns the error.
    static std::string Request(const std::string& recording) {
        // With this copy in the cache the controller has no need to contact the address.
        Files::Write(Copy(), recording);
        // This text stays if the callback doesn't come, so that a missing answer isn't mistaken
        // for success, which is an empty text.
        std::string problem = "no answer";
        int answers = 0;
        BattleReplayController::RequestReplay(address, [&](const std::string& what) {
            problem = what;
            ++answers;
        });
        // The callback writes to local variables, so its answer has to arrive before this method
        // returns.
        Run(0.5);
        EXPECT_EQ(answers, 1);
        return problem;
    }
    static void Run(double seconds) {
        for (double time = 0; time < seconds; time += 0.05) Frame::Run(0.05);
    }
    /// Plays the requested battle until its result is shown or the scene changes. Returns the result's
    /// confirm button, or null.
    static const SceneObject* Watch() {
        Scenes::Start(SceneNames::CardBattle);
        // Allows 200 s of simulated time and looks once per second. Null is returned both when the
        // scene changed and when time ran out, but only the latter adds a failure.
        for (int i = 0; i < 200; ++i) {
            Run(1);
            const SceneObject* confirm = Scenes::Find("confirm");
            if (confirm || Scenes::GetActiveName() != SceneNames::CardBattle) return confirm;
        }
        ADD_FAILURE() << "the replay didn't end";
        return nullptr;
    }

    static inline const std::string address = "https://host/logs/1f-2A";
    static std::string Copy() { return CommonUtil::GetCachePath(address); }
};

TEST_F(BattleReplayTest, InvalidRecordingsAreReportedAndDeleted) {
    // The first text is no recording, and the second is a lone byte that isn't valid UTF-8. Both
    // must give an error and leave the player in the home scene.
    for (const char* recording : {"Not found", "\x80"}) {
        EXPECT_NE(Request(recording), "");
        EXPECT_FALSE(Files::Read(Copy())) << "the file would never be downloaded again";
        EXPECT_EQ(Scenes::GetActiveName(), SceneNames::Home);
    }
}

TEST_F(BattleReplayTest, PlaysUntilTheResultOrTheEndOfTheRecording) {
    const std::string battle = Resources::Read("battles/test_rust").value();
    ASSERT_EQ(Request(battle), "");
    const SceneObject* confirm = Watch();
    ASSERT_TRUE(confirm) << "there is a result";
    Run(4); // until the button accepts touches
    Hands::Tap(Hands::PlaceOf(*confirm));
    Run(2);
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::Transitioning);

    // Half a recording is accepted but contains no result. Watch therefore returns null, and the
    // replay leaves the battle scene by itself.
    ASSERT_EQ(Request(battle.substr(0, battle.size() / 2)), "");
    EXPECT_FALSE(Watch());
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::Transitioning);
    // The replay's stage must be gone afterwards, or the player would still appear to be in a
    // battle.
    EXPECT_FALSE(LocalPlayerProfile::Instance()->GetCardBattleStage<CardBattleStage>());
}

TEST_F(BattleReplayTest, DoesntInterruptALiveBattle) {
    const Json duel = Json::Parse(server.Ask("/practice/duel", R"({"atOnce": true})").body);
    bool isAnswered = false;
    BattleReplayController::RequestReplay(server.Address() + "/content/battle-logs/" + duel["uuid"].Text(),
                                          [&](const std::string&) { isAnswered = true; });
    const auto live = std::make_shared<PvPBattleStage>(
        std::make_shared<RustBattleState>(std::make_shared<BattleState>()), BattleGameInfo());
    // The live battle begins while the replay's download is still under way. When the answer
    // comes, the controller has to notice this and leave the playing stage alone.
    LocalPlayerProfile::Instance()->PushCardBattleStage(live);
    ASSERT_TRUE(RunFramesUntil([&] { return isAnswered; }));
    // The addresses are compared, because it has to be the very same stage and not an equal one.
    EXPECT_EQ(&LocalPlayerProfile::Instance()->GetPlayingStage(), live.get());
}

TEST_F(BattleReplayTest, PlaysAllScenesOfAStage) {
    // The macro is needed because a fatal failure inside Enter only leaves Enter, not this test.
    ASSERT_NO_FATAL_FAILURE(Enter(SignIn(), "pve"));
    // A scene ended with 8 is followed by a request for the next one, and 0 ends the battle. Two
    // steps forward make three scenes, which is the total expected in the header below.
    for (const char* winner : {"8", "8", "0"}) {
        server.Command("battle", std::string(R"({"do": "end", "winner": )") + winner + "}");
        if (winner[0] == '8') {
            EXPECT_TRUE(SendAndWait(BattleRequestFactory::ToNextScene())->succeeded);
        }
    }
    ASSERT_EQ(Request(DownloadBattle()), "");
    const auto header = LocalPlayerProfile::Instance()->GetCardBattleStage<CardBattleStage>()->battleGameInfo;
    EXPECT_EQ(header->battleType, BattleType::PvE);
    EXPECT_EQ(header->totalScene, 3);
    EXPECT_TRUE(Watch()) << "it continues after the first scene";
}

} // namespace
