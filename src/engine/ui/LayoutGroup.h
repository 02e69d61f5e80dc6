#pragma once

#include "engine/core/RectTransform.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Padding.h"

#include <vector>

/// Arranges the children of its object, and requests the space that they need from the group around it. Rows,
/// columns and grids derive from it, and so can other groups. They override CalculateLayoutInput and
/// SetLayout, which a layout calls for the widths (axis 0) and then for the heights (axis 1). Other code may
/// call them too, in the same order.
class LayoutGroup : public Component, public ILayoutElement, public ILayoutController {
public:
    Padding padding;
    /// Where the children go if there is more space than they need.
    Alignment align = Alignment::TopLeft;

    /// Call after changing a setting. The next layout applies it.
    void MarkLayout();

    /// Reads the sizes that the children request. For axis 0 it first finds the children that take part.
    void CalculateLayoutInput(int axis) override;
    bool IsGroup() const override { return true; }

    float GetMinSize(int axis) override { return wish[axis].min; }
    float GetPreferredSize(int axis) override { return wish[axis].preferred; }
    float GetFlexibleSize(int axis) override { return wish[axis].flexible; }

protected:
    struct Child {
        RectTransform* rect;
        LayoutWish wish[2];

        float GetSize(int axis) const { return axis == 0 ? rect->GetSize().x : rect->GetSize().y; }
    };

    float GetSize(int axis) const;
    /// The size without the padding.
    float GetInnerSize(int axis) const { return GetSize(axis) - padding.Both(axis); }
    /// The distance from the left or top edge at which something of this length starts. It depends on the
    /// padding and the alignment.
    float GetStart(int axis, float length) const;
    /// 0 for left or top, 1 for right or bottom.
    float GetAlignment(int axis) const;

    /// Puts a child at this distance from the left or top edge. With `length` it also resizes the child.
    static void Place(const Child& child, int axis, float position);
    static void Place(const Child& child, int axis, float position, float length);

    void OnEnabled() override;
    void OnDisabled() override { MarkLayout(); }
    void OnResized() override;
    void OnChildrenChanged() override;

    /// The active children that don't ignore layouts, in their order.
    std::vector<Child> children;
    /// The sizes that the group itself requests.
    LayoutWish wish[2];
};
