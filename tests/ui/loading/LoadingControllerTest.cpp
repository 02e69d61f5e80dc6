/*
 * Runs the LoadingController with a loader that does no work, so that the test itself decides when
 * loading fails, advances or completes. Load puts a stage into the player's profile, builds
 * controller and loader on one object and picks up the loading view after the first frame. From
 * then on a test calls the loader's callbacks, lets time pass, and checks the bar, the active
 * scene and the stored preference.
 */
#include "ui/loading/LoadingController.h"

#include "../framework/UITest.h"

#include "config/PrefKeys.h"
#include "config/SceneNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/platform/Preferences.h"
#include "models/LocalPlayerProfile.h"
#include "ui/loading/BaseLoadingView.h"

#include <gtest/gtest.h>

namespace {

// Counts the first attempt and the repeated ones alike, and reports nothing of its own accord.
class TestLoading : public BaseBattleLoadingAsync {
public:
    void Show(const PreloadMyTeamData&) override { ++tries; }
    void Retry() override { ++tries; }
    int tries = 0;
};
struct TestStage : GameStage {
    explicit TestStage(Stage stage)
        : stage(stage) {}
    Stage GetStage() const override { return stage; }
    Stage stage;
};
const auto pvp = std::make_shared<TestStage>(GameStage::Stage::CardBattle);

} // namespace

REFLECT(TestLoading, BaseBattleLoadingAsync) {}

namespace {

class LoadingControllerTest : public UITest {
protected:
    // Registers empty scenes under the real names, so that the controller has somewhere to go.
    void SetUp() override {
        UITest::SetUp();
        for (const char* name : {SceneNames::Home, SceneNames::CardBattle}) Scenes::Add(name, [] {});
    }

    // The stage has to be in the profile before the controller starts, as it decides which view is
    // created. That view exists only after a frame has run, so it is fetched last.
    void Load(std::shared_ptr<GameStage> stage) {
        LocalPlayerProfile::Instance()->PushCardBattleStage(std::move(stage));
        SceneObject* object = SceneObject::Create("loading");
        controller = object->AddComponent<LoadingController>();
        loader = object->AddComponent<TestLoading>();
        Run(0.05);
        view = controller->loadingView;
    }

    // These are Refs because a change of scene or a fade can destroy the objects during a test.
    Ref<LoadingController> controller;
    Ref<TestLoading> loader;
    Ref<BaseLoadingView> view;
};

TEST_F(LoadingControllerTest, RetriesAfterASecondUnlessCancelled) {
    Load(pvp);
    loader->onError("no answer");
    // The retry comes one second after the error: not yet at 0.8, but by 1.2. The first try is the
    // loader's Show.
    Run(0.8);
    EXPECT_EQ(loader->tries, 1);
    Run(0.4);
    EXPECT_EQ(loader->tries, 2);

    // The same error now leads home, and without the wait of a second.
    controller->isRequestCancel = true;
    loader->onError("no answer");
    Run(0.2);
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::Home);
}

TEST_F(LoadingControllerTest, OpensTheBattleOnceTheBarIsFull) {
    Load(pvp);
    // Loading is complete with 10 of 10, but the bar gains just 0.4 per second. It stands near 0.8
    // after two seconds, so the battle has to wait, and is full after 2.5, before the last check
    // at three.
    loader->onUpdate(10, 10);
    Run(1);
    EXPECT_NEAR(view->GetCurrentProcess(), 0.4f, 0.03f) << "the bar moves smoothly";
    loader->onComplete();
    Run(1);
    EXPECT_NE(Scenes::GetActiveName(), SceneNames::CardBattle);
    Run(1);
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::CardBattle);
    EXPECT_EQ(Preferences::GetInt(PrefKeys::LastedPlayingStage), 1);
    ASSERT_TRUE(view) << "it stays until the battle has taken over";
    // Plays the part of the battle, which dismisses the loading view when it is ready.
    view->FadeOut();
    Run(0.3);
    EXPECT_FALSE(view);
}

TEST_F(LoadingControllerTest, EachKindOfBattleHasItsOwnScreen) {
    using Stage = GameStage::Stage;
    const struct {
        Stage stage;
        std::string view;
        std::string background;
    } looks[] = {
        {Stage::CardBattle, "PvPLoadingView", "DecoredPopupBGArena"},
        {Stage::CardBattleReplay, "PvPLoadingView", "DecoredPopupBGCouple"},
        {Stage::ChimeraBattle, "PvELoadingView", "DecoredPopupBG"},
    };
    for (const auto& look : looks) {
        Load(std::make_shared<TestStage>(look.stage));
        EXPECT_EQ(view->GetObject()->name, look.view);
        EXPECT_EQ(view->GetObject()->GetChildren().front()->name, look.background) << "behind all else";
        // The next round creates its own view, so this one has to go first.
        view->GetObject()->Destroy();
    }
}

TEST_F(LoadingControllerTest, ReturnsHomeWithoutABattle) {
    // A HomeStage is no battle, so completion leads home at once, without waiting for the bar. The
    // stored stage is 0 here, in contrast to the 1 after a battle was opened.
    Load(std::make_shared<HomeStage>());
    loader->onComplete();
    Run(0.2);
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::Home);
    EXPECT_EQ(Preferences::GetInt(PrefKeys::LastedPlayingStage), 0);
}

} // namespace
