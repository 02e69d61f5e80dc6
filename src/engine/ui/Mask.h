#pragma once

#include "engine/core/Component.h"

/// Clips everything below its object to the shape that the object's graphic paints, with hard edges.
class Mask : public Component {
public:
    bool showsGraphic = true;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

/// Clips everything below its object to the object's unrotated rectangle. Cheaper than a Mask.
class RectMask : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnMoved() override;
    void OnResized() override;
};
