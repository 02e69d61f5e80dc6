#pragma once

#include "engine/core/Math.h"

/// How much of the world a battle shows: 20 by 11.25 units, and more where the screen has another shape.
class GameViewMetrics {
public:
    static constexpr float BaseGameWidth = 20;
    static constexpr float BaseGameHeight = 11.25f;

    static GameViewMetrics& Instance();

    /// Follows the screen as it is now. Each battle does so when it begins.
    void ComputeViewSize();

    float GetViewWidth() const { return size.x; }
    float GetViewHeight() const { return size.y; }

private:
    GameViewMetrics() { ComputeViewSize(); }

    Vec2 size;
};
