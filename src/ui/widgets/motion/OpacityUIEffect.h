#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"

/// Lets its object with everything below it come and go softly.
class OpacityUIEffect : public Component {
public:
    /// What is hidden can't be touched.
    void SetVisibility(bool isVisible, float seconds = 0);

private:
    Tween fade;
};
