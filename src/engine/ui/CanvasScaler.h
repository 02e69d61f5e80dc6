#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

/// Gives its canvas the scale at which a layout drawn for `reference` fits the screen.
class CanvasScaler : public Component {
public:
    Vec2 reference = {1920, 1080};
    /// 0 keeps the reference's width, 1 its height, and in between it weighs both.
    float match = 0.5f;
    /// Takes the smaller scale instead, so that the reference always fits.
    bool fits = false;

    /// Applies a changed setting.
    void Refresh();

protected:
    void OnFieldsSet() override;
    void OnEnabled() override;
};
