#pragma once

#include "engine/core/Math.h"

/// How much of the world a battle shows: 20 by 11.25 units on a 16:9 screen. On other screens, one side is
/// longer, and the other may be shorter, but at least 18 or 10 units.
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
