#pragma once

#include "battle/presentation/IAnimationState.h"
#include "engine/core/Component.h"

class ClipPlayer;

/// Plays the animations of a figure that has a ClipPlayer instead of a skeleton, with one clip for each name.
/// The ClipPlayer is on this object or below it; its own clip replaces missing ones.
class LayeredAnimationState : public Component, public IAnimationState {
public:
    /// Ignores `track`, since there's only one.
    void SetAnimation(int track, const std::string& animation, bool loops, float start = 0) override;
    /// Returns false if the player's own clip would replace the animation.
    bool HasAnimation(const std::string& animation) const override;

private:
    ClipPlayer* FindPlayer() const;
};
