#pragma once

#include "engine/core/Component.h"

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
    /// Whether groups pass over its object.
    virtual bool IgnoresLayout() { return false; }
};

/// Something that places its children, or itself, when the layout is made.
struct ILayoutController {
    virtual ~ILayoutController() = default;
    virtual void SetLayout(int axis) = 0;
    /// Whether it places its children by what they ask for. Their layouts are made together with its own.
    virtual bool IsGroup() const { return false; }
};

/// What all elements of an object ask for together.
struct LayoutWish {
    float min = 0;
    /// At least the minimum.
    float preferred = 0;
    float flexible = 0;
    /// Whether anything asks for a size at all.
    bool isSet = false;

    static LayoutWish Of(const SceneObject& object, int axis);
};

/// Sizes for an object in a layout group, written down instead of found out from its picture or text:
///
///     <image type="LayoutElement" preferred-width="240" flexible-width="1"/>
///
/// Groups give one to every child that has none, since it also tells them when the child comes, goes or
/// changes its size.
class LayoutElement : public Component, public ILayoutElement {
public:
    /// The object's element, added when it has none.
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
    /// Tells the group around its object.
    void MarkParentLayout();

    float minWidth = -1;
    float minHeight = -1;
    float preferredWidth = -1;
    float preferredHeight = -1;
    float flexibleWidth = -1;
    float flexibleHeight = -1;
    bool ignoresLayout = false;
};
