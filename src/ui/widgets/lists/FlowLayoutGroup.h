#pragma once

#include "engine/ui/LayoutGroup.h"

/// Places its children from left to right in rows of equal height, and starts a new row if a child doesn't
/// fit. Its own height adapts to the number of rows:
///
///     <flow rect="top 900x100" cell-height="64" spacing="12,12"> … </flow>
class FlowLayoutGroup : public LayoutGroup {
public:
    float cellHeight = 50;
    /// The horizontal space after each child, and the vertical space between rows.
    Vec2 spacing;

    void CalculateLayoutInput(int axis) override;
    void SetLayout(int axis) override;

private:
    float totalHeight = 0;
};
