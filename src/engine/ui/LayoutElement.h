#pragma once

/// What a thing on a canvas asks of the layout groups around it. Axis 0 is the width, 1 the height; a
/// negative size means that it asks for nothing.
struct ILayoutElement {
    virtual ~ILayoutElement() = default;

    /// Called before the sizes of an axis are read, children first.
    virtual void CalculateLayoutInput([[maybe_unused]] int axis) {}
    virtual float GetMinSize([[maybe_unused]] int axis) { return -1; }
    virtual float GetPreferredSize([[maybe_unused]] int axis) { return -1; }
    /// Its share of the space that is left over.
    virtual float GetFlexibleSize([[maybe_unused]] int axis) { return -1; }
    /// Of several elements on one object the highest priority that asks for something counts.
    virtual int GetLayoutPriority() { return 0; }
};

/// Something that places its children, or itself, when the layout is made.
struct ILayoutController {
    virtual ~ILayoutController() = default;
    virtual void SetLayout(int axis) = 0;
};
