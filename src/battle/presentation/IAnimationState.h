#pragma once

#include <string>

/// Plays a fighter's animations by name, whatever its figure is made of.
class IAnimationState {
public:
    virtual ~IAnimationState() = default;

    /// In the place of what plays on this track, without so many seconds of its beginning. Nothing happens
    /// when the figure hasn't got it.
    virtual void SetAnimation(int track, const std::string& animation, bool loops, float start = 0) = 0;
    virtual bool HasAnimation(const std::string& animation) const = 0;
};
