#include "ui/widgets/lists/DynamicScrollerLineView.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/widgets/lists/DynamicScroller.h"

REFLECT(DynamicScrollerLineView, GridGroup) {}

void DynamicScrollerLineView::Init(DynamicScroller& owner) {
    scroller = &owner;
    used = 0;
    MarkLayout();
}

SceneObject* DynamicScrollerLineView::Take(SceneObject* pattern) {
    auto cell = std::find_if(cells.begin() + static_cast<std::ptrdiff_t>(used), cells.end(),
                             [pattern](const Cell& one) { return one.object && one.pattern == pattern; });
    if (cell == cells.end()) cell = cells.insert(cell, {pattern->Copy(GetObject()), pattern});
    std::iter_swap(cells.begin() + static_cast<std::ptrdiff_t>(used), cell);
    SceneObject* object = cells[used].object;
    object->SetActive(true);
    object->SetSiblingIndex(static_cast<int>(used++));
    return object;
}

void DynamicScrollerLineView::HideRest() {
    for (std::size_t i = used; i < cells.size(); ++i) {
        if (cells[i].object) cells[i].object->SetActive(false);
    }
}

DynamicScrollerCellView* DynamicScrollerLineView::GetCellView(int dataIndex) const {
    for (std::size_t i = 0; i < used; ++i) {
        auto* cell = cells[i].object ? cells[i].object->GetComponent<DynamicScrollerCellView>() : nullptr;
        if (cell && cell->dataIndex == dataIndex) return cell;
    }
    return nullptr;
}

void DynamicScrollerLineView::SetLayout(int axis) {
    if (!scroller) return;
    const bool isRow = scroller->direction != RecyclingList::Direction::Right;
    const auto number = static_cast<float>(scroller->cellPerLine);
    const float gap = scroller->spacing;
    const float length = GetSize(isRow ? 1 : 0);
    const float room = GetSize(isRow ? 0 : 1);

    float across = scroller->customMiniCellSize;
    if (across <= 0)
        across = length * number > room ? std::floor((room - gap * (number + 1)) / number) : length;
    const float along = scroller->squareMiniCell ? std::min(across, length) : length;
    if (scroller->squareMiniCell) across = along;
    const float between = scroller->flexibleSpacing ? (room - across * number) / (number - 1) : gap;

    cell = isRow ? Vec2{across, along} : Vec2{along, across};
    spacing = isRow ? Vec2{between, 0} : Vec2{0, between};
    constraint = isRow ? Constraint::Rows : Constraint::Columns;
    count = 1;
    align = scroller->centersCells ? Alignment::Center : Alignment::TopLeft;
    GridGroup::SetLayout(axis);
}
