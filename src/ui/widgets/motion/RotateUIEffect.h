#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"

/// Rotates its object about its centre, such as the arrow of a list that opens.
class RotateUIEffect : public Component {
public:
    /// The angles are in degrees.
    void RotateOnce(float from, float to, float seconds = 0);

private:
    Tween turn;
};
