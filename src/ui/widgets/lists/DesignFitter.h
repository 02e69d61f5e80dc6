#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

class RectTransform;

/// Base of components that scale a panel from the size that it was designed for to the available size, and do
/// so again whenever that changes.
class DesignFitter : public Component {
public:
    /// The size that the panel was designed for. By default, the size that it has before the first fit.
    Vec2 origin;
    /// The panel. By default, the component's own object.
    Ref<RectTransform> target;

protected:
    void OnEnabled() override { Fit(); }
    void OnLateFrame() override { Fit(); }

    /// The size that the panel has to fill.
    virtual Vec2 GetAvailableSize() const = 0;
    virtual float FindScale(Vec2 available) const = 0;
    /// Called before the first fit.
    virtual void Prepare();

private:
    void Fit();

    Vec2 fittedSize;
};

/// Fills the parent of its object. The panel keeps the height that it was designed for, in its own units.
class UIScaleFitHigh : public DesignFitter {
protected:
    Vec2 GetAvailableSize() const override;
    float FindScale(Vec2 available) const override { return available.y / origin.y; }
};

/// Fills the canvas. The panel keeps the width or the height that it was designed for, in its own units:
/// whichever the CanvasScaler keeps.
class UIScaler : public DesignFitter {
protected:
    Vec2 GetAvailableSize() const override;
    float FindScale(Vec2 available) const override;
    void Prepare() override;
};
