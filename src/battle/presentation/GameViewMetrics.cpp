#include "battle/presentation/GameViewMetrics.h"

#include "engine/stage/Stage.h"

#include <algorithm>

GameViewMetrics& GameViewMetrics::Instance() {
    static GameViewMetrics metrics;
    return metrics;
}

void GameViewMetrics::ComputeViewSize() {
    constexpr float minWidth = 18;
    constexpr float minHeight = 10;
    const Vec2 screen = Stage::GetSize();
    // The larger the scale, the less of the world is in view: at most the base size from `wantedScale` on,
    // and at least the minimum size up to `maxScale`, which takes precedence.
    const float wantedScale = std::max(screen.x / BaseGameWidth, screen.y / BaseGameHeight);
    const float maxScale = std::min(screen.x / minWidth, screen.y / minHeight);
    const float pixelsPerUnit = std::min(wantedScale, maxScale);
    size = screen / pixelsPerUnit;
}
