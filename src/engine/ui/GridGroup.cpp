/*
 * Lays out children in rows and columns of equal cells. CalculateLayoutInput works out how long
 * the grid wants to be along one axis, and SetLayout then gives the children their sizes and
 * places. Both convert between lengths and numbers of cells with CountFitting and GetLength, which
 * rest on GetStep. The horizontal axis has to come first: a flexible grid derives its number of
 * rows from the width it has by then, and positions are written in the pass for axis 1.
 */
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

// Divides and rounds up, for a positive `by`: 10 children in lines of 4 give (10 + 3) / 4 = 3
// lines.
int DivideUp(int number, int by) {
    return (number + by - 1) / by;
}

} // namespace

// The last cell has no gap after it, so one gap is added before dividing: with cells of 200 and a
// spacing of 16, an inner width of 632 gives (632 + 16) / 216 = 3. One cell counts as fitting even
// if the space is too small for it. Without a positive step there is nothing to divide by, and all
// children go into one line.
int GridGroup::CountFitting(int axis) const {
    const float step = GetStep(axis);
    const float gap = axis == 0 ? spacing.x : spacing.y;
    if (step <= 0) return static_cast<int>(children.size());
    // With a little tolerance, so that cells that fill the space exactly aren't lost to rounding.
    return std::max(1, static_cast<int>((GetInnerSize(axis) + gap + 0.001f) / step));
}

// The reverse of CountFitting: 3 cells of 200 with a spacing of 16 take 3 * 216 - 16 = 632. Zero
// cells would give a negative spacing, so callers pass at least 1.
float GridGroup::GetLength(int axis, int cells) const {
    return GetStep(axis) * static_cast<float>(cells) - (axis == 0 ? spacing.x : spacing.y);
}

void GridGroup::CalculateLayoutInput(int axis) {
    LayoutGroup::CalculateLayoutInput(axis);
    const int number = static_cast<int>(children.size());
    const int fixed = std::max(1, count);
    int minCells = 1;
    int preferredCells = 1;
    if (constraint != Constraint::Flexible) {
        // One axis has a fixed number of cells. The other has as many as the children need.
        const Constraint fixesThisAxis = axis == 0 ? Constraint::Columns : Constraint::Rows;
        // With 4 fixed columns and 10 children, the horizontal axis gets 4 cells and the vertical
        // one DivideUp(10, 4) = 3.
        const bool isFixed = constraint == fixesThisAxis;
        preferredCells = isFixed ? fixed : DivideUp(number, fixed);
        minCells = preferredCells;
    } else if (axis == 0) {
        // Any width would do; a square looks best.
        preferredCells = static_cast<int>(std::ceil(std::sqrt(static_cast<float>(number))));
    } else {
        // The height follows from the width.
        preferredCells = DivideUp(number, CountFitting(0));
        // Fewer rows couldn't hold all children at this width. The flexible width, in contrast,
        // keeps its minimum of one column.
        minCells = preferredCells;
    }
    const float extra = padding.Both(axis);
    wish[axis] = {.min = extra + GetLength(axis, std::max(1, minCells)),
                  .preferred = extra + GetLength(axis, std::max(1, preferredCells)),
                  .flexible = 0,
                  .isSet = true};
}

void GridGroup::SetLayout(int axis) {
    if (axis == 0) { // the first pass only sets the sizes
        for (const Child& child : children) {
            // The position 0 is provisional. The second pass calls Place without a size, so both
            // sizes have to be set here.
            Place(child, 0, 0, cell.x);
            Place(child, 1, 0, cell.y);
        }
        return;
    }
    // Positions depend on the grid's width and height, so they are set in the second pass.
    const int number = static_cast<int>(children.size());
    if (number == 0) return;
    const int fixed = std::max(1, count);
    int columns = CountFitting(0);
    int rows = CountFitting(1);
    if (constraint == Constraint::Columns) {
        columns = fixed;
        rows = DivideUp(number, fixed);
    } else if (constraint == Constraint::Rows) {
        rows = fixed;
        columns = DivideUp(number, fixed);
    }
    const bool isByRow = startAxis == Axis::Horizontal;
    const int cellsPerLine = isByRow ? columns : rows;
    // Three children in a grid with room for five columns use three, so the block is aligned by
    // the columns it really fills.
    const int longestLine = std::min(cellsPerLine, number);
    // This isn't limited to the rows that fit: surplus lines extend beyond the rectangle.
    const int lines = DivideUp(number, cellsPerLine);
    const int usedColumns = isByRow ? longestLine : lines;
    const int usedRows = isByRow ? lines : longestLine;
    const bool isFromRight = startCorner == Corner::UpperRight || startCorner == Corner::LowerRight;
    const bool isFromBottom = startCorner == Corner::LowerLeft || startCorner == Corner::LowerRight;
    const float left = GetStart(0, GetLength(0, usedColumns));
    const float top = GetStart(1, GetLength(1, usedRows));
    for (int i = 0; i < number; ++i) {
        int column = isByRow ? i % cellsPerLine : i / cellsPerLine;
        int row = isByRow ? i / cellsPerLine : i % cellsPerLine;
        // Mirrors within the used columns: of 4, column 0 becomes 3. An incomplete last row
        // therefore leaves its gap on the left.
        if (isFromRight) column = usedColumns - 1 - column;
        if (isFromBottom) row = usedRows - 1 - row;
        const Child& child = children[static_cast<std::size_t>(i)];
        Place(child, 0, left + GetStep(0) * static_cast<float>(column));
        Place(child, 1, top + GetStep(1) * static_cast<float>(row));
    }
}
