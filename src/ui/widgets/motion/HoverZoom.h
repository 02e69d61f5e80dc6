#pragma once

#include "engine/animation/Tween.h"
#include "ui/widgets/triggers/HoverListener.h"

/// Enlarges its object a little while the pointer is over it.
class HoverZoom : public Component, public HoverListener {
public:
    float duration = 0.25f;
    /// How much is added to the object's scale.
    float scale = 0.05f;

    Tween ZoomIn();
    Tween ZoomOut();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnHoverChanged(bool isHovered) override;

private:
    Tween Zoom(Vec2 from, Vec2 by);

    bool initialized = false;
    Vec2 originScale = {1, 1};
    /// What is added to the scale. Negative where the object is mirrored, so that it grows there, too.
    Vec2 extraScale = {1, 1};
};
