#pragma once

#include "engine/ui/PointerEvents.h"

/// For components that show that the pointer rests on them. A mouse button that is held takes the hover away
/// until it is let go; a finger hovers as long as it is down. Takes no press or drag from anybody.
class HoverListener : public IPointerEnter, public IPointerExit, public IPotentialDrag {
public:
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPotentialDrag(const PointerEvent& event) override;

protected:
    ~HoverListener() = default;

    virtual void OnHoverChanged(bool isHovered) = 0;
    /// For when the component is switched off. Tells nobody.
    void ForgetHover();

private:
    void Refresh();
    Routine AwaitRelease();

    int pointersOver = 0;
    bool isMouseDown = false;
    bool isHovered = false;
};
