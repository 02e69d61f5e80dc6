/*
 * Switches between stages, remembering one step back.
 */
#include "models/SceneContext.h"

#include "engine/core/Log.h"
#include "engine/core/Object.h"

#include <utility>

void SceneContext::PushCardBattleStage(std::shared_ptr<GameStage> stage) {
    lastStage = std::exchange(playingStage, std::move(stage));
}
void SceneContext::PushHomeStage() {
    // The current stage becomes the last one, and the one before it is let go.
    lastStage = std::exchange(playingStage, std::make_shared<HomeStage>());
}

void SceneContext::LogStages() const {
    // There is no last stage until the first push, whereas the current one starts as HomeStage.
    if (lastStage) Log::Info("Stage: Last (log): {}", ReadableName(typeid(*lastStage)));
    Log::Info("Stage: Current (log): {}", ReadableName(typeid(*playingStage)));
}
