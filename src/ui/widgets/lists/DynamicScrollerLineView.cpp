#include "ui/widgets/lists/DynamicScrollerLineView.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/widgets/lists/DynamicScroller.h"

REFLECT(DynamicScrollerLineView, GridGroup) {}

void DynamicScrollerLineView::Init(DynamicScroller& owner) {
    scroller = &owner;
    usedCount = 0;
    MarkLayout();
}

SceneObject* DynamicScrollerLineView::Take(SceneObject* cellTemplate) {
    const auto fits = [&](const Cell& one) { return one.object && one.cellTemplate == cellTemplate; };
    // The cells in use come first, so the free ones start at `place`.
    const std::size_t place = usedCount;
    std::size_t found = place;
    while (found < cells.size() && !fits(cells[found])) ++found;
    if (found == cells.size()) {
        SceneObject* copy = cellTemplate->Copy(GetObject());
        cells.push_back({.object = copy, .cellTemplate = cellTemplate});
    }
    std::swap(cells[place], cells[found]);
    SceneObject* object = cells[place].object;
    object->SetActive(true);
    ++usedCount;
    object->SetSiblingIndex(static_cast<int>(place));
    return object;
}

void DynamicScrollerLineView::HideUnused() {
    for (std::size_t i = usedCount; i < cells.size(); ++i) {
        if (cells[i].object) cells[i].object->SetActive(false);
    }
}

DynamicScrollerCellView* DynamicScrollerLineView::GetCellView(int dataIndex) const {
    for (std::size_t i = 0; i < usedCount; ++i) {
        auto* cell = cells[i].object ? cells[i].object->GetComponent<DynamicScrollerCellView>() : nullptr;
        if (cell && cell->dataIndex == dataIndex) return cell;
    }
    return nullptr;
}

void DynamicScrollerLineView::SetLayout(int axis) {
    if (!scroller) return;
    const bool isRow = scroller->direction != RecyclingList::Direction::Right;
    const auto cellCount = static_cast<float>(scroller->cellPerLine);
    const float gap = scroller->spacing;
    // Named as in a row; in a column, widths and heights are swapped.
    const float rowWidth = GetSize(isRow ? 0 : 1);
    const float rowHeight = GetSize(isRow ? 1 : 0);

    float width = scroller->customMiniCellSize;
    if (width <= 0) { // not set: as wide as high, or less if the cells wouldn't fit
        // Gaps don't count here, since `flexibleSpacing` shrinks them. Lists with fixed gaps set a width.
        const bool isTooWide = rowHeight * cellCount > rowWidth;
        width = isTooWide ? std::floor((rowWidth - gap * (cellCount + 1)) / cellCount) : rowHeight;
    }
    float height = rowHeight;
    if (scroller->squareMiniCell) {
        height = std::min(width, rowHeight);
        width = height;
    }
    // Spreads the cells over the whole row. There are at least two, since other lists have no lines.
    const float flexibleGap = (rowWidth - width * cellCount) / (cellCount - 1);
    const float between = scroller->flexibleSpacing ? flexibleGap : gap;

    cell = isRow ? Vec2{width, height} : Vec2{height, width};
    spacing = isRow ? Vec2{between, 0} : Vec2{0, between};
    constraint = isRow ? Constraint::Rows : Constraint::Columns;
    count = 1; // a single row or column
    align = scroller->centersCells ? Alignment::Center : Alignment::TopLeft;
    GridGroup::SetLayout(axis);
}
