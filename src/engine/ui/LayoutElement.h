#pragma once

#include "engine/core/Component.h"

/// The sizes that something on a canvas requests from the layout groups around it. Axis 0 is the width, 1 the
/// height. A negative size requests nothing.
struct ILayoutElement {
    virtual ~ILayoutElement() = default;

    /// Called before the sizes of an axis are read, children first.
    virtual void CalculateLayoutInput([[maybe_unused]] int axis) {}
    virtual float GetMinSize([[maybe_unused]] int axis) { return -1; }
    virtual float GetPreferredSize([[maybe_unused]] int axis) { return -1; }
    /// Its share of the remaining space.
    virtual float GetFlexibleSize([[maybe_unused]] int axis) { return -1; }
    /// If several elements of an object request a size, the one with the highest priority is used. If
    /// priorities are equal, the largest size is.
    virtual int GetLayoutPriority() { return 0; }
    /// Whether layout groups ignore its object.
    virtual bool IgnoresLayout() { return false; }
};

/// Something that arranges its children, or resizes its own object, during a layout.
struct ILayoutController {
    virtual ~ILayoutController() = default;
    virtual void SetLayout(int axis) = 0;
    /// Whether it arranges its children by the sizes that they request. It is then laid out
    /// together with them.
    virtual bool IsGroup() const { return false; }
};

/// The sizes that all elements of an object request together.
struct LayoutWish {
    float min = 0;
    /// At least `min`.
    float preferred = 0;
    float flexible = 0;
    /// Whether any element requests a minimum or preferred size.
    bool isSet = false;

    static LayoutWish Of(const SceneObject& object, int axis);
};

/// Sets the sizes that an object requests, instead of deriving them from its sprite or text:
///
///     <image type="LayoutElement" preferred-width="240" flexible-width="1"/>
///
/// Layout groups add a LayoutElement to each child that has none, because it also notifies them when the
/// child appears, disappears or changes its size.
class LayoutElement : public Component, public ILayoutElement {
public:
    /// The object's LayoutElement, which is added if there is none.
    static LayoutElement& Of(SceneObject& object);

    void SetMinSize(int axis, float length) { Set(axis == 0 ? minWidth : minHeight, length); }
    void SetPreferredSize(int axis, float length) {
        Set(axis == 0 ? preferredWidth : preferredHeight, length);
    }
    void SetFlexibleSize(int axis, float share) { Set(axis == 0 ? flexibleWidth : flexibleHeight, share); }
    void SetIgnoresLayout(bool value);

    float GetMinSize(int axis) override { return axis == 0 ? minWidth : minHeight; }
    float GetPreferredSize(int axis) override { return axis == 0 ? preferredWidth : preferredHeight; }
    float GetFlexibleSize(int axis) override { return axis == 0 ? flexibleWidth : flexibleHeight; }
    int GetLayoutPriority() override { return 1; }
    bool IgnoresLayout() override { return ignoresLayout; }

protected:
    void OnEnabled() override { MarkParentLayout(); }
    void OnDisabled() override { MarkParentLayout(); }
    void OnResized() override;

private:
    friend Reflection;

    void Set(float& size, float value);
    void MarkParentLayout();

    float minWidth = -1;
    float minHeight = -1;
    float preferredWidth = -1;
    float preferredHeight = -1;
    float flexibleWidth = -1;
    float flexibleHeight = -1;
    bool ignoresLayout = false;
};
