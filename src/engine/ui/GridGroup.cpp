#include "engine/ui/GridGroup.h"

#include "engine/core/Layout.h"
#include "engine/core/Open.h"

#include <algorithm>
#include <cmath>

REFLECT(GridGroup::Corner) {
    VALUES(UpperLeft, UpperRight, LowerLeft, LowerRight);
}
REFLECT(GridGroup::Axis) {
    VALUES(Horizontal, Vertical);
}
REFLECT(GridGroup::Constraint) {
    VALUES(Flexible, Columns, Rows);
}
REFLECT(GridGroup, LayoutGroup) {
    OPEN_FIELDS(cell, spacing, startCorner, startAxis, constraint, count);
}

static const LayoutTag tag("grid", "GridGroup, SizeFitter, LayoutElement");

namespace {

int DivideUp(int number, int by) {
    return (number + by - 1) / by;
}

} // namespace

int GridGroup::Fit(int axis) const {
    const float step = GetStep(axis);
    const float gap = axis == 0 ? spacing.x : spacing.y;
    if (step <= 0) return static_cast<int>(children.size());
    // A hair more, so that cells which fill the room exactly aren't lost to rounding.
    return std::max(1, static_cast<int>((GetInnerSize(axis) + gap + 0.001f) / step));
}

float GridGroup::GetLength(int axis, int cells) const {
    return GetStep(axis) * static_cast<float>(cells) - (axis == 0 ? spacing.x : spacing.y);
}

void GridGroup::CalculateLayoutInput(int axis) {
    LayoutGroup::CalculateLayoutInput(axis);
    const int number = static_cast<int>(children.size());
    const int fixed = std::max(1, count);
    int least = 1;
    int wanted = 1;
    if (constraint == Constraint::Flexible) {
        // The width may be anything; a square looks best. The height then follows from the width.
        wanted = axis == 0 ? static_cast<int>(std::ceil(std::sqrt(static_cast<float>(number))))
                           : DivideUp(number, Fit(0));
        least = axis == 0 ? 1 : wanted;
    } else {
        const bool isFixed = (constraint == Constraint::Columns) == (axis == 0);
        least = wanted = isFixed ? fixed : DivideUp(number, fixed);
    }
    const float extra = padding.Both(axis);
    wish[axis] = {extra + GetLength(axis, std::max(1, least)), extra + GetLength(axis, std::max(1, wanted)),
                  0, true};
}

void GridGroup::SetLayout(int axis) {
    if (axis == 0) {
        for (const Child& child : children) {
            Place(child, 0, 0, cell.x);
            Place(child, 1, 0, cell.y);
        }
        return;
    }
    // The places need both sizes of the grid.
    const int number = static_cast<int>(children.size());
    if (number == 0) return;
    const int fixed = std::max(1, count);
    int columns = Fit(0);
    int rows = Fit(1);
    if (constraint == Constraint::Columns) {
        columns = fixed;
        rows = DivideUp(number, fixed);
    } else if (constraint == Constraint::Rows) {
        rows = fixed;
        columns = DivideUp(number, fixed);
    }
    const bool isByRow = startAxis == Axis::Horizontal;
    const int line = isByRow ? columns : rows;
    const int along = std::min(line, number);
    const int across = DivideUp(number, line);
    const int shown[2] = {isByRow ? along : across, isByRow ? across : along};
    const bool isFromRight = startCorner == Corner::UpperRight || startCorner == Corner::LowerRight;
    const bool isFromBottom = startCorner == Corner::LowerLeft || startCorner == Corner::LowerRight;
    const float start[2] = {GetStart(0, GetLength(0, shown[0])), GetStart(1, GetLength(1, shown[1]))};
    for (int i = 0; i < number; ++i) {
        int column = isByRow ? i % line : i / line;
        int row = isByRow ? i / line : i % line;
        if (isFromRight) column = shown[0] - 1 - column;
        if (isFromBottom) row = shown[1] - 1 - row;
        const Child& child = children[static_cast<std::size_t>(i)];
        Place(child, 0, start[0] + GetStep(0) * static_cast<float>(column));
        Place(child, 1, start[1] + GetStep(1) * static_cast<float>(row));
    }
}
