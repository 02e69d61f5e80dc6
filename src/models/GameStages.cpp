/*
 * Makes a stage the current one and keeps its predecessor as the last.
 */
#include "models/GameStages.h"

#include <utility>

void GameStages::Push(std::shared_ptr<GameStage> stage) {
    lastStage = std::exchange(playingStage, std::move(stage));
}
