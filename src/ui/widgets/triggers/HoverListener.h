#pragma once

#include "engine/ui/PointerEvents.h"

/// Base of components that react to hovering. While a mouse button is held, nothing is hovered; a finger
/// hovers as long as it is down. Other objects still get all presses and drags.
class HoverListener : public IPointerEnter, public IPointerExit, public IPotentialDrag {
public:
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPotentialDrag(const PointerEvent& event) override;

protected:
    ~HoverListener() = default;

    virtual void OnHoverChanged(bool isHovered) = 0;
    /// Call this when the component is disabled. Doesn't call OnHoverChanged.
    void ForgetHover();

private:
    void Refresh();
    Routine AwaitRelease();

    int pointersOver = 0;
    bool isMouseDown = false;
    bool isHovered = false;
};
