#pragma once

#include "battle/presentation/IAnimationState.h"
#include "engine/core/Component.h"

class ClipPlayer;

/// Plays the animations of a figure that has no skeleton but a ClipPlayer, on its object or below it, with a
/// clip for each name. The player's own clip stands in for those that it lacks.
class LayeredAnimationState : public Component, public IAnimationState {
public:
    /// On whatever track: there is one.
    void SetAnimation(int track, const std::string& animation, bool loops, float start = 0) override;
    /// The clip that stands in doesn't count.
    bool HasAnimation(const std::string& animation) const override;

private:
    ClipPlayer* FindPlayer() const;
};
