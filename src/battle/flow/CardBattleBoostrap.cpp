/*
 * Sets up what the battle needs from its surroundings before the launcher component runs: cameras
 * fitted to the screen, and fitted again on a resize, and the text manager that other code finds
 * through the Locator.
 */
#include "battle/flow/CardBattleBoostrap.h"

#include "app/kit/Locator.h"
#include "battle/presentation/GameViewMetrics.h"
#include "battle/presentation/texts/DefaultBattleTextManager.h"
#include "config/AppFlags.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/Stage.h"

REFLECT(CardBattleBoostrap, BaseBoostrapScene) {
    FIELDS(controller);
}

void CardBattleBoostrap::EnsureMain() {
    BaseBoostrapScene::EnsureMain();
    FitCameras();
    Stage::onResized.Set(this, &CardBattleBoostrap::FitCameras);
    AppFlags::OutlineLevel = 1;
    Locator<IBattleTextManager>::Set(Ref<IBattleTextManager>(DefaultBattleTextManager::Instance().Get()));
}

void CardBattleBoostrap::FitCameras() {
    GameViewMetrics& metrics = GameViewMetrics::Instance();
    // Must come before the loop, which reads the height computed here. A view 10 units high gives
    // each camera a halfHeight of 5.
    metrics.ComputeViewSize();
    for (SceneObject* root : Scenes::GetActive().GetRoots()) {
        for (SceneCamera* camera : root->GetComponentsInChildren<SceneCamera>(true))
            camera->halfHeight = metrics.GetViewHeight() / 2;
    }
}
