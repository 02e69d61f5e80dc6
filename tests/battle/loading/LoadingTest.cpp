/*
 * Runs the loading scene on the way into a battle and measures how long it lasts in simulated
 * seconds. SetUp signs a player in and puts the login into the store; a test then enters a battle
 * or leaves that out, and Load runs frames until another scene is active. The tests check that
 * missing data or files delay the battle for a limited time but don't prevent it.
 */
#include "../net/OnlineTest.h"

#include "app/kit/Locator.h"
#include "config/SceneNames.h"
#include "content/creatures/GenesFetcher.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/assets/Assets.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Label.h"
#include "models/LocalPlayerProfile.h"
#include "store/actions/StoreActions.h"
#include "store/slices/LoginStateReducer.h"
#include "ui/framework/UIHelper.h"

#include <set>

namespace {

/// Has a catalogue, but never sends the files in it.
class SilentHost : public AssetFetcher {
public:
    Task<AssetPiece> Fetch(std::string address, std::int64_t, std::int64_t) override {
        const TaskSource<AssetPiece>& answer = asked.emplace_back();
        const Json music{{"key", "vintrel_musics/battletheme"},
                         {"address", "https://host/battletheme"},
                         {"size", 9},
                         {"sha256", std::string(64, '0')}};
        const Json catalog{{"version", 1}, {"assets", Json::List({music})}};
        // Other requests stay open. Their sources are kept in the list, so the tasks wait on
        // instead of ending with an answer or an error.
        if (address == "catalog") answer.Finish({0, catalog.ToText()});
        return answer.GetTask();
    }

private:
    std::vector<TaskSource<AssetPiece>> asked;
};

/// A player on the way from home into a battle.
class LoadingTest : public OnlineTest {
protected:
    void SetUp() override {
        OnlineTest::SetUp();
        Scenes::Add(SceneNames::Home, [] {});
        Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
        me = SignIn();
        const Json login{{"userId", me.id}, {"gameToken", me.token}};
        Finish(StoreActions::RestoreData(LoginStateReducer::Name(), login.ToText()));
    }

    void TearDown() override {
        // The locators are static, so what this test put there is removed before the next one.
        Locator<ISpriteSheetCache>::Set(nullptr);
        Locator<GenesFetcher>::Set(nullptr);
        OnlineTest::TearDown();
    }

    /// Returns how many seconds the loading scene lasts.
    static double Load() {
        Scenes::Load(SceneNames::Loading);
        // The scene changes during a frame, not within the call to Load.
        Frame::Run(0.02);
        EXPECT_EQ(Scenes::GetActiveName(), SceneNames::Loading);
        double seconds = 0;
        // Gives up after 60 simulated seconds, so a scene that hangs fails the test instead of
        // blocking it.
        for (; Scenes::GetActiveName() == SceneNames::Loading && seconds < 60; seconds += 0.05) {
            // Real answers come from other threads and need real time. With about 2 milliseconds
            // per pass, 20 simulated seconds are 400 passes and take roughly one real second.
            MainThread::WaitForPost(0.002);
            Frame::Run(0.05);
        }
        return seconds;
    }

    Account me;
};

TEST_F(LoadingTest, StartsTheBattleEvenIfNothingCanBeLoaded) {
    ASSERT_NO_FATAL_FAILURE(Enter(me, "pvp"));
    EnvironmentConfig::GraphQLPrefix = "http://127.0.0.1:1"; // where nobody listens
    EXPECT_LT(Load(), 21);
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::CardBattle);
}

TEST_F(LoadingTest, StopsWaitingForAFileAfterATimeout) {
    ASSERT_NO_FATAL_FAILURE(Enter(me, "pvp"));
    const auto assets = std::make_shared<Assets>(std::make_unique<SilentHost>());
    Locator<Assets>::Set(assets);
    // The scene can wait only for files it knows of, so the catalogue has to be complete before
    // loading starts.
    const Task<> catalog = assets->LoadCatalog("catalog");
    ASSERT_TRUE(RunFramesUntil([&] { return catalog.IsDone(); }));
    // Accepts 19.5 to 23.5 seconds: the timeout of 20 and about 1.5 for the rest of the loading.
    EXPECT_NEAR(Load(), 20 + 1.5, 2);
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::CardBattle);
    Locator<Assets>::Set(nullptr);
}

TEST_F(LoadingTest, GoesHomeWithoutABattle) {
    // No battle was entered, so the scene has nothing to prepare and must leave within a second.
    LocalPlayerProfile::Instance()->PushHomeStage();
    EXPECT_LT(Load(), 1);
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::Home);
}

TEST_F(LoadingTest, ShowsEachTipOncePerCycle) {
    ASSERT_NO_FATAL_FAILURE(Enter(me, "pve"));
    std::set<std::string> tips;
    for (int i = 0; i < 3; ++i) {
        auto* view = UIHelper::New("Home/PvELoadingView", nullptr);
        Frame::Run(0.02);
        tips.insert(LayoutUtil::FindDeep(view, "txtTip")->GetComponent<Label>()->GetText());
        // Each pass needs a new view, because the tip is chosen when a view appears.
        view->Destroy();
    }
    // The set drops repeated texts, so three entries mean that three views in a row showed
    // different tips.
    EXPECT_EQ(tips.size(), 3u);
}

} // namespace
