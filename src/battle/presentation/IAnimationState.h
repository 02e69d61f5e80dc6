#pragma once

#include <string>

/// Plays a fighter's animations by name, whatever kind of figure it has.
class IAnimationState {
public:
    virtual ~IAnimationState() = default;

    /// Replaces the animation on this track, and skips its first `start` seconds. Does nothing if the figure
    /// has no such animation.
    virtual void SetAnimation(int track, const std::string& animation, bool loops, float start = 0) = 0;
    virtual bool HasAnimation(const std::string& animation) const = 0;
};
