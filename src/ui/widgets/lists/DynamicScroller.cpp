#include "ui/widgets/lists/DynamicScroller.h"

#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/ui/LayoutRebuild.h"
#include "engine/ui/ScrollView.h"
#include "ui/widgets/lists/DynamicScrollerLineView.h"

REFLECT(DynamicScrollerCellView, Component) {}
REFLECT(DynamicScroller, RecyclingList) {
    FIELDS(cellPerLine, customMiniCellSize, squareMiniCell, flexibleSpacing, centersCells);
}

static const LayoutTag tag("scroller", "DynamicScroller");

void DynamicScroller::OnCreated() {
    cellPerLine = std::max(cellPerLine, 1);
    auto* view = GetComponentInParents<ScrollView>();
    if (!view) return;
    view->isHorizontal = direction == Direction::Right;
    view->isVertical = !view->isHorizontal;
}

void DynamicScroller::ReloadData(bool destroysCells, bool backToTop, Callback<> reloaded) {
    if (!delegate) return;
    if (destroysCells) {
        for (SceneObject* child : std::vector(GetObject()->GetChildren())) {
            const auto* cell = child->GetComponent<DynamicScrollerCellView>();
            const bool isTemplate = cell && cell->dataIndex < 0;
            if (!isTemplate) child->DestroyNow();
        }
    }
    const int lines = (delegate->GetCellCount(*this) + cellPerLine - 1) / cellPerLine;
    if (backToTop || GetCount() == 0) {
        Show(this, lines);
    } else {
        SetCount(lines);
    }
    onReloaded = std::move(reloaded);
    // A later layout would bring back what is seen now, and so hold up the ride.
    if (jump.IsRunning()) LayoutRebuild::Now(GetObject());
}

void DynamicScroller::SetLayout(int axis) {
    if (axis == 1 && delegate) delegate->UpdateScroller(*this);
    const float before = GetPosition();
    RecyclingList::SetLayout(axis);
    jumpPosition += GetPosition() - before; // what came or went above moves it, too
    if (axis == 1) std::exchange(onReloaded, {})();
}

float DynamicScroller::GetCellLength(RecyclingList&, int index) {
    return delegate ? delegate->GetCellSize(*this, index) : 0;
}

SceneObject* DynamicScroller::GetCell(RecyclingList&, int index) {
    if (!delegate) return nullptr;
    if (cellPerLine > 1) return FillLine(index);
    const DynamicScrollerCellView* cell = delegate->GetCellView(*this, index);
    return cell ? cell->GetObject() : nullptr;
}

SceneObject* DynamicScroller::FillLine(int index) {
    if (!lineTemplate) {
        SceneObject* pattern = SceneObject::CreateRect("line", GetObject());
        pattern->SetActive(false);
        lineTemplate = pattern->AddComponent<DynamicScrollerLineView>();
    }
    line = Take(lineTemplate.Get());
    line->Init(*this);
    const int begin = index * cellPerLine;
    const int end = std::min(begin + cellPerLine, delegate->GetCellCount(*this));
    for (int i = begin; i < end; ++i) delegate->GetCellView(*this, i);
    line->HideRest();
    return line->GetObject();
}

SceneObject* DynamicScroller::TakeCell(SceneObject* pattern) {
    return cellPerLine > 1 ? line->Take(pattern) : Take(pattern);
}

DynamicScrollerCellView* DynamicScroller::GetCellView(int dataIndex) const {
    const SceneObject* cell = dataIndex < 0 ? nullptr : FindCell(dataIndex / cellPerLine);
    if (!cell) return nullptr;
    if (cellPerLine == 1) return cell->GetComponent<DynamicScrollerCellView>();
    return cell->GetComponent<DynamicScrollerLineView>()->GetCellView(dataIndex);
}

std::vector<DynamicScrollerCellView*> DynamicScroller::GetActiveCells() const {
    std::vector<DynamicScrollerCellView*> cells;
    for (int i = GetFirst() * cellPerLine; i < GetEnd() * cellPerLine; ++i) {
        if (auto* cell = GetCellView(i)) cells.push_back(cell);
    }
    return cells;
}

void DynamicScroller::JumpToDataIndex(int dataIndex, float offsetFromBegin, Callback<> completed,
                                      float seconds) {
    if (GetCount() == 0) ReloadData();
    if (!delegate || dataIndex < 0 || dataIndex >= delegate->GetCellCount(*this)) return;
    jump.Stop();
    if (auto* view = GetComponentInParents<ScrollView>()) view->SetVelocity({});
    // New entries may still wait for their places.
    LayoutRebuild::Now(GetObject());

    const Vec2 window = GetRectTransform()->GetParentRect().Size();
    const float furthest = 3 * (direction == Direction::Right ? window.x : window.y);
    const float end = GetPositionOf(dataIndex / cellPerLine, offsetFromBegin);
    const float start = std::clamp(GetPosition(), end - furthest, end + furthest);
    SetPosition(start);
    jumpPosition = start;
    if (start == end) return completed();
    jump = Tween::Make(
               this, seconds, [start] { return start; },
               [this, end](float from, double part) {
                   // Somebody else has moved it since: the player.
                   if (std::abs(GetPosition() - jumpPosition) > 1) return jump.Stop();
                   jumpPosition = Lerp(from, end, static_cast<float>(part));
                   SetPosition(jumpPosition);
               })
               .Ease(Ease::OutCubic)
               .Unscaled()
               .Then(std::move(completed));
}
