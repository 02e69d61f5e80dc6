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

class TestLoading : public BaseBattleLoadingAsync {
public:
    void Show(const PreloadMyTeamData&) override { ++tries; }
    void Retry() override { ++tries; }
    int tries = 0;
};
class PvPStage : public GameStage {
public:
    Stage GetStage() const override { return Stage::CardBattle; }
};

} // namespace

REFLECT(TestLoading, BaseBattleLoadingAsync) {}

namespace {

class LoadingControllerTest : public UITest {
protected:
    void SetUp() override {
        UITest::SetUp();
        for (const char* name : {SceneNames::Home, SceneNames::CardBattle}) Scenes::Add(name, [] {});
        SceneObject* object = SceneObject::Create("loading");
        controller = object->AddComponent<LoadingController>();
        loader = object->AddComponent<TestLoading>();
        SceneObject* bar = SceneObject::Create("bar");
        view = bar->AddComponent<BaseLoadingView>();
        controller->loadingView = view;
        controller->StartLoadBattleData(*loader);
    }

    Ref<LoadingController> controller;
    Ref<TestLoading> loader;
    Ref<BaseLoadingView> view;
};

TEST_F(LoadingControllerTest, TriesAgainAfterASecondUnlessThePlayerGaveUp) {
    loader->onError("no answer");
    Run(0.8);
    EXPECT_EQ(loader->tries, 1);
    Run(0.4);
    EXPECT_EQ(loader->tries, 2);

    controller->isRequestCancel = true;
    loader->onError("no answer");
    Run(0.2);
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::Home);
}

TEST_F(LoadingControllerTest, LeadsIntoTheBattleOnceTheBarIsFull) {
    LocalPlayerProfile::Instance()->PushCardBattleStage(std::make_shared<PvPStage>());
    loader->onUpdate(10, 10);
    Run(1);
    EXPECT_NEAR(view->GetCurrentProcess(), 0.4f, 0.03f) << "calmly";
    loader->onComplete();
    Run(1);
    EXPECT_NE(Scenes::GetActiveName(), SceneNames::CardBattle);
    Run(1);
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::CardBattle);
    EXPECT_EQ(Preferences::GetInt(PrefKeys::LastedPlayingStage), 1);
    EXPECT_TRUE(view) << "until the battle has taken over";
}

TEST_F(LoadingControllerTest, LeadsHomeWithoutABattle) {
    LocalPlayerProfile::Instance()->PushHomeStage();
    loader->onComplete();
    Run(0.2);
    EXPECT_EQ(Scenes::GetActiveName(), SceneNames::Home);
    EXPECT_EQ(Preferences::GetInt(PrefKeys::LastedPlayingStage), 0);
}

} // namespace
