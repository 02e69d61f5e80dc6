/*
 * Connects a RecyclingList, which only knows lines, with a delegate that supplies single cells.
 * The list asks for a line through GetCell; the delegate then calls back into GetCellView, which
 * takes a free or new cell from the list itself or, with several cells per line, from the line
 * being filled. ReloadData only updates the number of lines and stores its callback, which
 * SetLayout calls after the height pass. Jumps share `jumpPosition` with SetLayout, so that shifts
 * made by the layout aren't mistaken for scrolling by the player.
 */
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
    // Other methods divide by this value, so it must be at least 1.
    cellPerLine = std::max(cellPerLine, 1);
    auto* view = GetComponentInParents<ScrollView>();
    if (!view) return;
    view->isHorizontal = direction == Direction::Right;
    view->isVertical = !view->isHorizontal;
}

void DynamicScroller::ReloadData(bool destroysCells, bool backToTop, Callback<> reloaded) {
    if (!delegate) return;
    if (destroysCells) DestroyCells();
    // Rounds up, so that an incomplete line counts too: 10 cells with 4 per line need 3 lines.
    const int lines = (delegate->GetCellCount(*this) + cellPerLine - 1) / cellPerLine;
    if (backToTop || GetCount() == 0) {
        Show(this, lines);
    } else {
        SetCount(lines);
    }
    // Has to be stored before the forced layout below, which may already call it.
    onReloaded = std::move(reloaded);
    // The next layout puts the visible entries back to where they are now. If it only came at the end of the
    // frame, it would undo what a running jump scrolls until then.
    if (jump.IsRunning()) LayoutRebuild::Now(GetObject());
}

void DynamicScroller::DestroyCells() {
    const std::vector<SceneObject*> children = GetObject()->GetChildren();
    // Works on a copy of the list of children, since destroying them changes the original.
    for (SceneObject* child : children) {
        const auto* cell = child->GetComponent<DynamicScrollerCellView>();
        // Only templates have a negative index. Children without a cell component, such as lines,
        // are destroyed as well.
        const bool isTemplate = cell && cell->dataIndex < 0;
        if (!isTemplate) child->DestroyNow();
    }
}

void DynamicScroller::SetLayout(int axis) {
    const bool isLastPass = axis == 1; // heights are laid out after widths
    if (isLastPass && delegate) delegate->UpdateScroller(*this);
    const float before = GetPosition();
    RecyclingList::SetLayout(axis);
    jumpPosition += GetPosition() - before; // entries added or removed above also move the list
    if (!isLastPass) return;
    // The callback is taken out before it is called, so that it can start another ReloadData whose
    // own callback is then kept.
    const Callback<> reloaded = std::exchange(onReloaded, {});
    reloaded();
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
        SceneObject* object = SceneObject::CreateRect("line", GetObject());
        object->SetActive(false);
        lineTemplate = object->AddComponent<DynamicScrollerLineView>();
    }
    // `line` must be set before the delegate is asked for cells, because TakeCell takes them from
    // it.
    line = Take(lineTemplate.Get());
    line->Init(*this);
    const int begin = index * cellPerLine;
    const int end = std::min(begin + cellPerLine, delegate->GetCellCount(*this));
    // The delegate takes each cell from `line`, which keeps it.
    for (int i = begin; i < end; ++i) delegate->GetCellView(*this, i);
    line->HideUnused();
    return line->GetObject();
}

SceneObject* DynamicScroller::TakeCell(SceneObject* cellTemplate) {
    return cellPerLine > 1 ? line->Take(cellTemplate) : Take(cellTemplate);
}

DynamicScrollerCellView* DynamicScroller::GetCellView(int dataIndex) const {
    const SceneObject* cell = dataIndex < 0 ? nullptr : FindCell(dataIndex / cellPerLine);
    if (!cell) return nullptr;
    if (cellPerLine == 1) return cell->GetComponent<DynamicScrollerCellView>();
    return cell->GetComponent<DynamicScrollerLineView>()->GetCellView(dataIndex);
}

std::vector<DynamicScrollerCellView*> DynamicScroller::GetActiveCells() const {
    std::vector<DynamicScrollerCellView*> cells;
    // The range covers whole lines, so it can go beyond the last entry. GetCellView returns null
    // for those indices, and they are skipped.
    for (int i = GetFirst() * cellPerLine; i < GetEnd() * cellPerLine; ++i) {
        if (auto* cell = GetCellView(i)) cells.push_back(cell);
    }
    return cells;
}

void DynamicScroller::JumpToDataIndex(int dataIndex, float offsetFromBegin, Callback<> completed,
                                      float seconds) {
    // Without a first load there would be no lines whose position could be looked up.
    if (GetCount() == 0) ReloadData();
    if (!delegate || dataIndex < 0 || dataIndex >= delegate->GetCellCount(*this)) return;
    jump.Stop();
    // Remaining momentum would move the list away from the jump's position and thereby end the
    // jump.
    if (auto* view = GetComponentInParents<ScrollView>()) view->SetVelocity({});
    // New entries may not have been arranged yet.
    LayoutRebuild::Now(GetObject());

    // If the entry is further away than three times the window, the list first jumps to that distance.
    const Vec2 window = GetRectTransform()->GetParentRect().Size();
    const float furthest = 3 * (direction == Direction::Right ? window.x : window.y);
    const float end = GetPositionOf(dataIndex / cellPerLine, offsetFromBegin);
    // With a window of 500, a list at 0 and a target at 5000, the jump starts at 3500. Nearer
    // positions stay as they are.
    const float start = std::clamp(GetPosition(), end - furthest, end + furthest);
    SetPosition(start);
    jumpPosition = start;
    if (start == end) return completed();
    const auto getStart = [start] { return start; };
    const auto scroll = [this, end](float from, double share) {
        // If the list isn't where the jump has left it, the player has scrolled.
        if (std::abs(GetPosition() - jumpPosition) > 1) return jump.Stop();
        jumpPosition = Lerp(from, end, static_cast<float>(share));
        SetPosition(jumpPosition);
    };
    jump = Tween::Make(this, seconds, getStart, scroll)
               .Ease(Ease::OutCubic)
               .Unscaled()
               .Then(std::move(completed));
}
