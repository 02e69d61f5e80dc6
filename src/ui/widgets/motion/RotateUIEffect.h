#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"

/// Turns its object about its middle, such as the arrow of a list that opens.
class RotateUIEffect : public Component {
public:
    /// From one angle to another in degrees.
    void RotateOnce(float from, float to, float seconds = 0);

private:
    Tween turn;
};
