/*
 * Places children from top to bottom on both axes in either layout pass, since SetLayout ignores
 * which axis it is called for.
 */
#include "ui/widgets/lists/DockVerticalLayoutGroup.h"

#include "engine/core/Reflect.h"

REFLECT(DockVerticalLayoutGroup, LayoutGroup) {
    FIELDS(spacing);
}

void DockVerticalLayoutGroup::CalculateLayoutInput(int axis) {
    LayoutGroup::CalculateLayoutInput(axis);
    // Requests no height, since the last child adapts to any.
    if (axis == 1) wish[axis] = {0, -1, -1, true};
}

void DockVerticalLayoutGroup::SetLayout(int) {
    float y = 0;
    for (const Child& child : children) {
        const bool isLast = &child == &children.back();
        const float width = GetSize(0);
        // In a height of 300 with a spacing of 10, children of 100 and 50 leave 130 for the last
        // one. If nothing is left, it gets 0.
        const float height = isLast ? std::max(GetSize(1) - y, 0.0f) : child.GetSize(1);
        Place(child, 0, 0, width);
        Place(child, 1, y, height);
        y += height + spacing;
    }
}
