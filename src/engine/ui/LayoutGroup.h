#pragma once

#include "engine/core/RectTransform.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Padding.h"

#include <vector>

/// Places the children of its object and asks the groups around it for the room that they take. Rows, columns
/// and grids derive from it, and so can a game's own: they override the four passes, CalculateLayoutInput and
/// SetLayout for the widths (axis 0) and then for the heights (axis 1). The passes can also be called by
/// hand.
class LayoutGroup : public Component, public ILayoutElement, public ILayoutController {
public:
    Padding padding;
    /// Where the children go when there is more room than they take.
    Alignment align = Alignment::TopLeft;

    /// Applies changed settings with the next layout.
    void MarkLayout();

    /// Finds the children that take part, with axis 0, and what each asks for.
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
    /// The room inside the padding.
    float GetInnerSize(int axis) const { return GetSize(axis) - padding.Both(axis); }
    /// How far from the left or the top something of this length begins, by padding and alignment.
    float GetStart(int axis, float length) const;
    /// 0 at the left or the top, 1 at the other end.
    float GetAlignment(int axis) const;

    /// Puts a child so far from the left or the top edge, with a length of its own or with this one.
    static void Place(const Child& child, int axis, float position);
    static void Place(const Child& child, int axis, float position, float length);

    void OnEnabled() override;
    void OnDisabled() override { MarkLayout(); }
    void OnResized() override;
    void OnChildrenChanged() override;

    /// Those that are switched on and don't ignore layouts, in their order.
    std::vector<Child> children;
    /// What the group itself asks for.
    LayoutWish wish[2];
};
