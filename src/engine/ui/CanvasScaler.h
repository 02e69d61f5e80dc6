#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

/// Scales its canvas so that a layout drawn for the size `reference` fits the screen.
class CanvasScaler : public Component {
public:
    Vec2 reference = {1920, 1080};
    /// 0 fits the reference's width to the screen, 1 its height; values in between are a compromise.
    float match = 0.5f;
    /// Uses the smaller of the two scales instead, so that all of the reference is always visible.
    bool fits = false;

    /// Call after changing a setting.
    void Refresh();

protected:
    void OnFieldsSet() override;
    void OnEnabled() override;
};
