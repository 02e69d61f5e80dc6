#pragma once

#include "engine/ui/LayoutGroup.h"

/// Arranges its children in rows and columns of equal cells:
///
///     <grid cell="200,240" spacing="16,16" constraint="Columns" count="4"> … </grid>
class GridGroup : public LayoutGroup {
public:
    enum class Corner { UpperLeft, UpperRight, LowerLeft, LowerRight };
    enum class Axis { Horizontal, Vertical };
    enum class Constraint {
        Flexible, ///< as many columns and rows as fit
        Columns,
        Rows
    };

    Vec2 cell = {100, 100};
    Vec2 spacing;
    /// Where the first child goes, and in which direction the next ones follow.
    Corner startCorner = Corner::UpperLeft;
    Axis startAxis = Axis::Horizontal;
    Constraint constraint = Constraint::Flexible;
    /// The number of columns or rows, if the constraint fixes it.
    int count = 2;

    void CalculateLayoutInput(int axis) override;
    void SetLayout(int axis) override;

private:
    /// Distance from one cell to the next.
    float GetStep(int axis) const { return axis == 0 ? cell.x + spacing.x : cell.y + spacing.y; }
    float GetLength(int axis, int cells) const;
    /// How many cells fit into the current size.
    int CountFitting(int axis) const;
};
