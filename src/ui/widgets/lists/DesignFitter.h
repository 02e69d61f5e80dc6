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

/// Scales the panel so that the height that it was designed for fits its parent. The panel's width then
/// adapts, so that it fills the parent.
class UIScaleFitHigh : public DesignFitter {
protected:
    Vec2 GetAvailableSize() const override;
    float FindScale(Vec2 available) const override { return available.y / origin.y; }
};

/// Scales the panel so that the width or height that it was designed for fits the canvas: whichever of the
/// two the CanvasScaler keeps. The other one then adapts, so that the panel fills the canvas.
class UIScaler : public DesignFitter {
protected:
    Vec2 GetAvailableSize() const override;
    float FindScale(Vec2 available) const override;
    void Prepare() override;
};
