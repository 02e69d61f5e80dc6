#pragma once

#include "engine/animation/Tween.h"
#include "ui/widgets/triggers/HoverListener.h"

/// Makes its object a little larger while the pointer rests on it.
class HoverZoom : public Component, public HoverListener {
public:
    float duration = 0.25f;
    /// By which share it grows.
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
    /// Mirrored objects grow to their own side.
    Vec2 extraScale = {1, 1};
};
