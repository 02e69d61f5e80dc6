#include "battle/presentation/GameViewMetrics.h"

#include "engine/stage/Stage.h"

#include <algorithm>

GameViewMetrics& GameViewMetrics::Instance() {
    static GameViewMetrics metrics;
    return metrics;
}

void GameViewMetrics::ComputeViewSize() {
    constexpr float leastWidth = 18;
    constexpr float leastHeight = 10;
    const Vec2 screen = Stage::GetSize();
    const float unit = std::min({std::max(screen.x / BaseGameWidth, screen.y / BaseGameHeight),
                                 screen.x / leastWidth, screen.y / leastHeight});
    size = screen / unit;
}
