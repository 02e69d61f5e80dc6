#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"

/// Fades its object in and out, with everything below it.
class OpacityUIEffect : public Component {
public:
    /// While the object is hidden, it can't be touched.
    void SetVisibility(bool isVisible, float seconds = 0);

private:
    Tween fade;
};
