#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

class RectTransform;

/// The base of what scales a panel drawn for one size until it fits another, whenever that changes.
class DesignFitter : public Component {
public:
    /// The size that the panel was drawn for; its own at first when unset.
    Vec2 origin;
    /// The panel; its own object when unset.
    Ref<RectTransform> target;

protected:
    void OnEnabled() override { Fit(); }
    void OnLateFrame() override { Fit(); }

    /// What the panel has to fit.
    virtual Vec2 GetAvailableSize() const = 0;
    virtual float FindScale(Vec2 available) const = 0;
    /// Before the first fit.
    virtual void Prepare();

private:
    void Fit();

    Vec2 fittedSize;
};

/// Keeps the height for which the panel was drawn, and fills the parent of its object.
class UIScaleFitHigh : public DesignFitter {
protected:
    Vec2 GetAvailableSize() const override;
    float FindScale(Vec2 available) const override { return available.y / origin.y; }
};

/// Fills the canvas, along the side that its CanvasScaler keeps.
class UIScaler : public DesignFitter {
protected:
    Vec2 GetAvailableSize() const override;
    float FindScale(Vec2 available) const override;
    void Prepare() override;
};
