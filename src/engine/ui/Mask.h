#pragma once

#include "engine/core/Component.h"

/// Shows what is inside its object only where the graphic on it paints something: any shape, cut with hard
/// edges.
class Mask : public Component {
public:
    bool showsGraphic = true;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

/// Shows what is inside its object only within its upright rectangle. Cheaper than a Mask.
class RectMask : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnMoved() override;
    void OnResized() override;
};
