#include "engine/ui/RecyclingList.h"

#include "engine/core/Layout.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/LayoutRebuild.h"

#include <algorithm>

REFLECT(RecyclingList::Direction) {
    VALUES(Down, Up, Right);
}
REFLECT(RecyclingList, Component) {
    FIELDS(direction, spacing, padding, expectedLength);
}

static const LayoutTag tag("list", "RecyclingList");

namespace {

// Values of Cell::index for cells that show no entry.
constexpr int unused = -1;
constexpr int taken = -2; ///< by the source, which is still filling it

RectTransform& RectOf(const RecyclingList& list) {
    if (RectTransform* rect = list.GetRectTransform()) return *rect;
    throw std::logic_error("can't use the list " + list.GetObject()->GetPath() + ": it has no rectangle");
}

} // namespace

/// What a direction means for anchors, coordinates and padding.
struct RecyclingList::Orientation {
    int axis;
    Vec2 start; ///< the anchor of the edge where the list starts
    float sign; ///< -1 if coordinates decrease along the list
    float Padding::*before;
    float Padding::*after;
    float Padding::*sides[2]; ///< left or bottom, then right or top

    float Along(Vec2 size) const { return axis == 0 ? size.x : size.y; }
    void SetAlong(Vec2& point, float value) const {
        if (axis == 0) {
            point.x = value;
        } else {
            point.y = value;
        }
    }
    Vec2 Point(float along, float across) const {
        return axis == 0 ? Vec2{along, across} : Vec2{across, along};
    }
    /// The distance of a cell's pivot from the edge of the cell that faces the list's start. It varies,
    /// because a pressed cell has its pivot in the middle.
    float FindPivot(const RectTransform& cell) const {
        return Along((cell.GetPivot() - start) * cell.GetSize());
    }
};

const RecyclingList::Orientation& RecyclingList::GetOrientation() const {
    static const Orientation orientations[] = {
        // Down
        {.axis = 1,
         .start = {0, 1},
         .sign = -1,
         .before = &Padding::top,
         .after = &Padding::bottom,
         .sides = {&Padding::left, &Padding::right}},
        // Up
        {.axis = 1,
         .start = {0, 0},
         .sign = 1,
         .before = &Padding::bottom,
         .after = &Padding::top,
         .sides = {&Padding::left, &Padding::right}},
        // Right
        {.axis = 0,
         .start = {0, 0},
         .sign = 1,
         .before = &Padding::left,
         .after = &Padding::right,
         .sides = {&Padding::bottom, &Padding::top}},
    };
    return orientations[static_cast<int>(direction)];
}

/// Anchors a rectangle to the edge of its parent where the list starts. It gets as wide as the parent, except
/// for the padding at the sides.
void RecyclingList::AnchorToStart(RectTransform& rect, const Padding& sides) const {
    const Orientation& orientation = GetOrientation();
    const float length = orientation.Along(rect.GetSize());
    const float place = orientation.Along(rect.GetAnchoredPosition());
    // The rectangle is anchored to both corners of this edge.
    const Vec2 across = orientation.Point(0, 1);
    const Vec2 otherCorner = orientation.start + across;
    const float low = sides.*orientation.sides[0];
    const float high = sides.*orientation.sides[1];
    rect.SetAnchors(orientation.start, otherCorner);
    rect.SetPivot((orientation.start + otherCorner) / 2);
    rect.SetSizeDelta(orientation.Point(length, -low - high));
    rect.SetAnchoredPosition(orientation.Point(place, (low - high) / 2));
}

void RecyclingList::Show(IListSource* from, int count) {
    source = from;
    const Padding noPadding;
    AnchorToStart(RectOf(*this), noPadding);
    SetPosition(0);
    lengths.Resize(0, 0); // forgets the lengths of the previous entries
    anchor = Anchor();    // the start of the first entry
    SetCount(count);
}

void RecyclingList::SetCount(int count) {
    Refresh();
    lengths.Resize(count, expectedLength + spacing);
    UpdateKnownLengths();
}

void RecyclingList::AddFirst(int count) {
    Refresh();
    if (anchor) anchor->index += count;
    for (Cell& cell : cells) {
        if (cell.index >= 0) cell.index += count;
    }
    lengths.AddFirst(count, expectedLength + spacing);
    UpdateKnownLengths();
}

void RecyclingList::UpdateKnownLengths() {
    for (int i = 0; source && i < GetCount(); ++i) {
        const float length = source->GetCellLength(*this, i);
        if (length >= 0) lengths.Set(i, length + spacing);
    }
}

void RecyclingList::Refresh() {
    for (Cell& cell : cells) cell.needsRefresh = true;
    RequestLayout();
}

void RecyclingList::Refresh(int index) {
    for (Cell& cell : cells) {
        if (cell.index == index) cell.needsRefresh = true;
    }
    RequestLayout();
}

/// Remembers what is visible and where, before anything moves, and requests a new layout.
void RecyclingList::RequestLayout() {
    if (!anchor) anchor = FindAnchor();
    LayoutRebuild::Mark(GetObject());
}

void RecyclingList::JumpTo(int index, float align) {
    if (index < 0 || index >= GetCount()) return;
    SetPosition(0);
    anchor = Anchor{.index = index, .align = align, .distance = 0};
    // Immediately if possible, so that the caller finds the cells in place.
    if (IsActiveAndEnabled() && !isArranging) Arrange();
}

float RecyclingList::GetPosition() const {
    return -GetOrientation().sign * GetOrientation().Along(RectOf(*this).GetAnchoredPosition());
}

void RecyclingList::SetPosition(float distance) {
    const Orientation& orientation = GetOrientation();
    Vec2 place = RectOf(*this).GetAnchoredPosition();
    orientation.SetAlong(place, -orientation.sign * distance);
    RectOf(*this).SetAnchoredPosition(place);
}

float RecyclingList::GetWindowLength() const {
    return GetOrientation().Along(RectOf(*this).GetParentRect().Size());
}

float RecyclingList::GetLength() const {
    const float gap = GetCount() > 0 ? spacing : 0;
    return static_cast<float>(lengths.GetStart(GetCount())) - gap + padding.*GetOrientation().before +
           padding.*GetOrientation().after;
}

/// The scroll position at which the entry is where `at` says. At the window's start or end, the
/// padding stays free.
float RecyclingList::GetPositionFor(const Anchor& at) const {
    if (GetCount() == 0) return 0;
    const float around = padding.*GetOrientation().before + padding.*GetOrientation().after;
    const float rest = lengths.Get(at.index) - spacing + around - GetWindowLength();
    return static_cast<float>(lengths.GetStart(at.index)) + rest * at.align - at.distance;
}

float RecyclingList::GetPositionOf(int index, float align) const {
    if (index < 0 || index >= GetCount()) return GetPosition();
    return std::clamp(GetPositionFor({.index = index, .align = align}), 0.0f, GetScrollLength());
}

SceneObject* RecyclingList::FindCell(int index) const {
    const auto found =
        std::find_if(cells.begin(), cells.end(), [index](const Cell& cell) { return cell.index == index; });
    return index >= 0 && found != cells.end() ? found->object.Get() : nullptr;
}

RecyclingList::Anchor RecyclingList::FindAnchor() const {
    if (GetCount() == 0) return {};
    const float position = GetPosition();
    const float paddingBefore = padding.*GetOrientation().before;
    int index = lengths.Find(static_cast<double>(position - paddingBefore));
    // The last layout measured the entries from `first` to `end`. If the player has scrolled back since, the
    // topmost visible entry isn't one of them and may turn out longer than expected. Holding the first
    // measured entry in place then keeps what the player sees from moving.
    const bool isMeasuredVisible =
        first < end && index < end && GetPositionFor({.index = first}) < position + GetWindowLength();
    if (isMeasuredVisible) index = std::max(index, first);
    index = std::min(index, GetCount() - 1);
    return {.index = index, .align = 0, .distance = GetPositionFor({.index = index}) - position};
}

void RecyclingList::SetLayout(int axis) {
    if (axis == 1 && !isArranging) Arrange();
}

void RecyclingList::Arrange() {
    isArranging = true;
    std::erase_if(cells, [](const Cell& cell) { return !cell.object; });
    Anchor held = anchor ? *anchor : FindAnchor();
    anchor.reset();
    // Only the player may pull the list beyond its ends.
    const float hidden = GetOrientation().Along(GetRectTransform()->GetSize()) - GetWindowLength();
    const bool isPulled = GetPosition() < 0 || GetPosition() > std::max(0.0f, hidden);
    first = 0;
    end = 0;
    // Entries may turn out longer or shorter than expected once they are measured. Others then become
    // visible, so the list is filled again.
    constexpr int mostRounds = 10;
    for (int round = 0; round < mostRounds; ++round) {
        held.index = std::clamp(held.index, 0, std::max(0, GetCount() - 1));
        const float wanted = GetPositionFor(held);
        SetPosition(isPulled ? wanted : std::clamp(wanted, 0.0f, GetScrollLength()));
        const bool hasNewLengths = Fill();
        if (!hasNewLengths) break;
    }
    PlaceCells();
    lastPosition = GetPosition();
    lastViewportSize = GetRectTransform()->GetParentRect().Size();
    isArranging = false;
}

/// Gives every visible entry a cell. Returns true if the length of an entry has changed.
bool RecyclingList::Fill() {
    const float paddingBefore = padding.*GetOrientation().before;
    const auto begin = static_cast<double>(GetPosition() - paddingBefore);
    first = lengths.Find(begin);
    end = first;
    const auto isSeen = [&](int index) {
        return index >= first && index < GetCount() && lengths.GetStart(index) < begin + GetWindowLength();
    };
    for (Cell& cell : cells) {
        if (!isSeen(cell.index)) cell.index = unused;
    }
    bool hasAnyChanged = false;
    for (; isSeen(end); ++end) {
        const bool hasChanged = FillCell(end);
        if (hasChanged) hasAnyChanged = true;
    }
    return hasAnyChanged;
}

bool RecyclingList::FillCell(int index) {
    const auto shown = std::ranges::find(cells, index, &Cell::index);
    if (shown != cells.end()) {
        if (!shown->needsRefresh) return Measure(index, *shown->object);
        // Take uses the first free cell, so this one will most likely show the same entry again.
        shown->index = unused;
        std::swap(*shown, cells.front());
    }
    SceneObject* object = GetCellFromSource(index);
    // The source may have taken several cells. Those that it didn't return are free again.
    for (Cell& cell : cells) {
        if (cell.index == taken) cell.index = cell.object == object ? index : unused;
    }
    if (!FindCell(index)) { // the source returned no cell, so the entry takes no space
        const bool hadLength = lengths.Get(index) != 0;
        lengths.Set(index, 0);
        return hadLength;
    }
    RectTransform& rect = *object->GetRectTransform();
    AnchorToStart(rect, padding);
    const float length = source->GetCellLength(*this, index);
    if (length >= 0) {
        rect.SetSize(GetOrientation().axis, length);
    } else {
        LayoutRebuild::Now(object);
    }
    return Measure(index, *object);
}

SceneObject* RecyclingList::GetCellFromSource(int index) {
    try {
        return source ? source->GetCell(*this, index) : nullptr;
    } catch (...) {
        Log::Exception(fmt::format("Entry {} of {} failed", index, GetObject()->GetPath()));
        return nullptr;
    }
}

SceneObject* RecyclingList::Take(SceneObject* cellTemplate) {
    auto cell = std::find_if(cells.begin(), cells.end(), [cellTemplate](const Cell& one) {
        return one.index == unused && one.object && one.cellTemplate == cellTemplate;
    });
    if (cell == cells.end()) {
        SceneObject* copy = cellTemplate->Copy(GetObject());
        // The LayoutElement notifies the list if the cell changes its size.
        LayoutElement::Of(*copy);
        cell = cells.insert(cells.end(), {.object = copy, .cellTemplate = cellTemplate});
    }
    cell->index = taken;
    cell->needsRefresh = false;
    cell->object->SetActive(true);
    return cell->object;
}

/// Remembers the length of an entry's cell. Returns true if another length was expected.
bool RecyclingList::Measure(int index, const SceneObject& cell) {
    const float length = GetOrientation().Along(cell.GetRectTransform()->GetSize()) + spacing;
    if (std::abs(length - lengths.Get(index)) < 0.01f) return false;
    lengths.Set(index, length);
    return true;
}

void RecyclingList::PlaceCells() {
    const Orientation& orientation = GetOrientation();
    GetRectTransform()->SetSize(orientation.axis, GetLength());
    for (const Cell& cell : cells) {
        RectTransform& rect = *cell.object->GetRectTransform();
        Vec2 place = rect.GetAnchoredPosition();
        if (cell.index < 0) {
            // A free cell outside the window stays active until the list comes to rest, since the next entry
            // may need it. Inside the window, it is hidden immediately.
            const float begin =
                orientation.sign * (orientation.Along(place) - orientation.FindPivot(rect)) - GetPosition();
            const float finish = begin + orientation.Along(rect.GetSize());
            const bool isInWindow = begin < GetWindowLength() && finish > 0;
            if (isInWindow) cell.object->SetActive(false);
            continue;
        }
        const auto start = static_cast<float>(lengths.GetStart(cell.index));
        orientation.SetAlong(place, orientation.sign * (padding.*orientation.before + start) +
                                        orientation.FindPivot(rect));
        rect.SetAnchoredPosition(place);
    }
}

void RecyclingList::OnEnabled() {
    RectOf(*this); // throws if there is no rectangle
    LayoutRebuild::Mark(GetObject());
}

void RecyclingList::OnLateFrame() {
    const RectTransform* rect = GetRectTransform();
    if (rect && (GetPosition() != lastPosition || rect->GetParentRect().Size() != lastViewportSize))
        return LayoutRebuild::Mark(GetObject());
    // The list has come to rest, so the free cells are no longer needed.
    for (const Cell& cell : cells) {
        if (cell.index < 0 && cell.object) cell.object->SetActive(false);
    }
}
