#pragma once

#include "engine/core/Math.h"

/// How much of the world a battle shows: 20 by 11.25 units on a 16:9 screen. On other screens, the width or
/// the height is smaller, but at least 18 or 10 units. If the screen's shape needs more than that, the other
/// side gets longer.
class GameViewMetrics {
public:
    static constexpr float BaseGameWidth = 20;
    static constexpr float BaseGameHeight = 11.25f;

    static GameViewMetrics& Instance();

    /// Adapts to the screen's current size. Call this when a battle begins.
    void ComputeViewSize();

    float GetViewWidth() const { return size.x; }
    float GetViewHeight() const { return size.y; }

private:
    GameViewMetrics() { ComputeViewSize(); }

    Vec2 size;
};
