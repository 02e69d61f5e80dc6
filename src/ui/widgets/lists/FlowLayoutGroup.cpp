#include "ui/widgets/lists/FlowLayoutGroup.h"

#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/widgets/lists/FlowLayoutElement.h"

REFLECT(FlowLayoutGroup, LayoutGroup) {
    FIELDS(cellHeight, spacing);
}

static const LayoutTag tag("flow", "FlowLayoutGroup");

void FlowLayoutGroup::CalculateLayoutInput(int axis) {
    LayoutGroup::CalculateLayoutInput(axis);
    // Children are placed for the current width before heights are requested, so totalHeight is up to date.
    if (axis == 1) wish[axis] = {padding.Both(axis), std::max(totalHeight, padding.Both(axis)), -1, true};
}

void FlowLayoutGroup::SetLayout(int) {
    const float width = GetSize(0);
    float x = 0;
    totalHeight = padding.Before(1);
    for (const Child& child : children) {
        auto* element = child.rect->GetObject()->GetComponent<FlowLayoutElement>();
        const float preferred = element ? element->GetPreferredSize(0) : -1; // -1: not set
        const float childWidth = preferred >= 0 ? preferred : child.GetSize(0);
        const bool startsRow = (element && element->lineBreak) || x + childWidth > width;
        // If the first child is too wide or has `lineBreak`, the first row stays empty.
        if (startsRow) {
            totalHeight += cellHeight + spacing.y;
            x = 0;
        }
        Place(child, 0, x, childWidth);
        Place(child, 1, totalHeight, cellHeight);
        x += childWidth + spacing.x;
    }
    if (!children.empty()) totalHeight += cellHeight;
    const float paddingBelow = padding.Both(1) - padding.Before(1);
    totalHeight += paddingBelow;
    GetRectTransform()->SetSize(1, totalHeight);
}
