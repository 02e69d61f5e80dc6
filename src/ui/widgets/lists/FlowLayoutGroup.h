#pragma once

#include "engine/ui/LayoutGroup.h"

/// Places its children from left to right in rows of one height, begins a new row where one doesn't fit, and
/// becomes as high as its rows:
///
///     <flow rect="top 900x100" cell-height="64" spacing="12,12"> … </flow>
class FlowLayoutGroup : public LayoutGroup {
public:
    float cellHeight = 50;
    /// After each child, and between rows.
    Vec2 spacing;

    void CalculateLayoutInput(int axis) override;
    void SetLayout(int axis) override;

private:
    float totalHeight = 0;
};
