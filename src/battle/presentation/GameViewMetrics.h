#pragma once

#include "engine/core/Math.h"

/// How much of the world a battle shows: 20 by 11.25 units on a 16:9 screen. On screens of another shape,
/// it's less in one direction, but at least 18 units in width and 10 in height. If that isn't enough to match
/// the shape, it's more in the other direction.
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
