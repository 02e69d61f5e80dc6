#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"

class CanvasGroup;

/// Lets everything below its object, which has a CanvasGroup, come and go softly.
class OpacityUIEffect : public Component {
public:
    /// What is hidden can't be touched.
    void SetVisibility(bool isVisible, float seconds = 0);

private:
    Tween fade;
};
