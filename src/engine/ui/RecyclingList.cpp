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

// What a cell has in place of an entry's number.
constexpr int unused = -1;
constexpr int taken = -2; ///< by the source, which hasn't given it back yet

RectTransform& PlaceOf(const RecyclingList& list) {
    if (RectTransform* rect = list.GetRectTransform()) return *rect;
    throw std::logic_error(list.GetObject()->GetPath() + " has no rectangle in which its list could lie");
}

} // namespace

/// How a direction lies in the plane.
struct RecyclingList::Way {
    int axis;
    Vec2 start; ///< the anchor at which the list begins
    float sign; ///< of the coordinate along the list
    float Padding::*before;
    float Padding::*after;
    float Padding::*sides[2]; ///< lower or left, upper or right

    float Along(Vec2 size) const { return axis == 0 ? size.x : size.y; }
    Vec2 Point(float along, float across) const {
        return axis == 0 ? Vec2{along, across} : Vec2{across, along};
    }
    /// How far a cell's pivot is from the edge where the list begins, since what gives way under the finger
    /// shrinks about its middle.
    float FindPivot(const RectTransform& cell) const {
        return Along((cell.GetPivot() - start) * cell.GetSize());
    }
};

const RecyclingList::Way& RecyclingList::GetWay() const {
    static const Way ways[] = {
        {1, {0, 1}, -1, &Padding::top, &Padding::bottom, {&Padding::left, &Padding::right}},
        {1, {0, 0}, 1, &Padding::bottom, &Padding::top, {&Padding::left, &Padding::right}},
        {0, {0, 0}, 1, &Padding::left, &Padding::right, {&Padding::bottom, &Padding::top}},
    };
    return ways[static_cast<int>(direction)];
}

/// Hangs a rectangle on the edge of its parent where the list begins, as wide as the parent but for its
/// sides.
void RecyclingList::Hang(RectTransform& rect, const Padding& sides) const {
    const Way& way = GetWay();
    const float length = way.Along(rect.GetSize());
    const float place = way.Along(rect.GetAnchoredPosition());
    const Vec2 end = way.start + way.Point(0, 1);
    const float low = sides.*way.sides[0];
    const float high = sides.*way.sides[1];
    rect.SetAnchors(way.start, end);
    rect.SetPivot((way.start + end) / 2);
    rect.SetSizeDelta(way.Point(length, -low - high));
    rect.SetAnchoredPosition(way.Point(place, (low - high) / 2));
}

void RecyclingList::Show(IListSource* from, int count) {
    source = from;
    Hang(PlaceOf(*this), {});
    SetPosition(0);
    lengths.Resize(0, 0);
    anchor = Anchor();
    SetCount(count);
}

void RecyclingList::SetCount(int count) {
    Refresh();
    lengths.Resize(count, expectedLength + spacing);
    AskLengths();
}

void RecyclingList::AddFirst(int count) {
    Refresh();
    if (anchor) anchor->index += count;
    for (Cell& cell : cells) {
        if (cell.index >= 0) cell.index += count;
    }
    lengths.AddFirst(count, expectedLength + spacing);
    AskLengths();
}

void RecyclingList::AskLengths() {
    for (int i = 0; source && i < GetCount(); ++i) {
        const float length = source->GetCellLength(*this, i);
        if (length >= 0) lengths.Set(i, length + spacing);
    }
}

void RecyclingList::Refresh() {
    for (Cell& cell : cells) cell.isOld = true;
    Change();
}

void RecyclingList::Refresh(int index) {
    for (Cell& cell : cells) cell.isOld |= cell.index == index;
    Change();
}

/// Remembers what is seen where, before anything moves, and asks for a new layout.
void RecyclingList::Change() {
    if (!anchor) anchor = FindAnchor();
    LayoutRebuild::Mark(GetObject());
}

void RecyclingList::JumpTo(int index, float align) {
    if (index < 0 || index >= GetCount()) return;
    SetPosition(0);
    anchor = Anchor{index, align, 0};
    // At once where that is possible, so that the caller sees the cells and the place.
    if (IsActiveAndEnabled() && !isArranging) Arrange();
}

float RecyclingList::GetPosition() const {
    return -GetWay().sign * GetWay().Along(PlaceOf(*this).GetAnchoredPosition());
}

void RecyclingList::SetPosition(float distance) {
    const Way& way = GetWay();
    Vec2 place = PlaceOf(*this).GetAnchoredPosition();
    (way.axis == 0 ? place.x : place.y) = -way.sign * distance;
    PlaceOf(*this).SetAnchoredPosition(place);
}

float RecyclingList::GetWindowLength() const {
    return GetWay().Along(PlaceOf(*this).GetParentRect().Size());
}

float RecyclingList::GetLength() const {
    const float gap = GetCount() > 0 ? spacing : 0;
    return static_cast<float>(lengths.GetStart(GetCount())) - gap + padding.*GetWay().before +
           padding.*GetWay().after;
}

/// Where the list stands when it is scrolled to an entry. At the ends of the window the padding stays free.
float RecyclingList::GetPlaceOf(const Anchor& at) const {
    if (GetCount() == 0) return 0;
    const float around = padding.*GetWay().before + padding.*GetWay().after;
    const float rest = lengths.Get(at.index) - spacing + around - GetWindowLength();
    return static_cast<float>(lengths.GetStart(at.index)) + rest * at.align - at.distance;
}

float RecyclingList::GetPositionOf(int index, float align) const {
    if (index < 0 || index >= GetCount()) return GetPosition();
    return std::clamp(GetPlaceOf({index, align, 0}), 0.0f, GetScrollLength());
}

SceneObject* RecyclingList::FindCell(int index) const {
    const auto found =
        std::find_if(cells.begin(), cells.end(), [index](const Cell& cell) { return cell.index == index; });
    return index >= 0 && found != cells.end() ? found->object.Get() : nullptr;
}

RecyclingList::Anchor RecyclingList::FindAnchor() const {
    if (GetCount() == 0) return {};
    const float position = GetPosition();
    const int seen = lengths.Find(static_cast<double>(position - padding.*GetWay().before));
    // One that has been measured, if any is still seen: new ones before it may turn out longer than expected.
    const bool isMeasured =
        first < end && seen < end && GetPlaceOf({first, 0, 0}) < position + GetWindowLength();
    const int index = std::min(isMeasured ? std::max(seen, first) : seen, GetCount() - 1);
    return {index, 0, GetPlaceOf({index, 0, 0}) - position};
}

void RecyclingList::SetLayout(int axis) {
    if (axis == 1 && !isArranging) Arrange();
}

void RecyclingList::Arrange() {
    isArranging = true;
    std::erase_if(cells, [](const Cell& cell) { return !cell.object; });
    Anchor held = anchor ? *anchor : FindAnchor();
    anchor.reset();
    // The player may hold the list beyond the ends that it had; it doesn't get there by itself.
    const float hidden = GetWay().Along(GetRectTransform()->GetSize()) - GetWindowLength();
    const bool isPulled = GetPosition() < 0 || GetPosition() > std::max(0.0f, hidden);
    first = end = 0;
    // Each time that entries turn out to be longer or shorter than expected, others may be seen.
    for (int round = 0; round < 10; ++round) {
        held.index = std::clamp(held.index, 0, std::max(0, GetCount() - 1));
        const float wanted = GetPlaceOf(held);
        SetPosition(isPulled ? wanted : std::clamp(wanted, 0.0f, GetScrollLength()));
        if (!Fill()) break;
    }
    PlaceCells();
    shownPosition = GetPosition();
    lastViewportSize = GetRectTransform()->GetParentRect().Size();
    isArranging = false;
}

/// Gives every entry in the window its cell. True when one has another length than before.
bool RecyclingList::Fill() {
    const auto begin = static_cast<double>(GetPosition() - padding.*GetWay().before);
    first = lengths.Find(begin);
    end = first;
    const auto isSeen = [&](int index) {
        return index >= first && index < GetCount() && lengths.GetStart(index) < begin + GetWindowLength();
    };
    for (Cell& cell : cells) {
        if (!isSeen(cell.index)) cell.index = unused;
    }
    bool hasChanged = false;
    for (; isSeen(end); ++end) hasChanged |= FillCell(end);
    return hasChanged;
}

bool RecyclingList::FillCell(int index) {
    for (Cell& cell : cells) {
        if (cell.index != index) continue;
        if (!cell.isOld) return Measure(index, *cell.object);
        // The first free one is taken, so it will most likely show the same entry again.
        cell.index = unused;
        std::swap(cell, cells.front());
        break;
    }
    SceneObject* object = AskForCell(index);
    for (Cell& cell : cells) {
        if (cell.index == taken) cell.index = cell.object == object ? index : unused;
    }
    if (!FindCell(index)) {
        const bool hadLength = lengths.Get(index) != 0;
        lengths.Set(index, 0);
        return hadLength;
    }
    RectTransform& rect = *object->GetRectTransform();
    Hang(rect, padding);
    const float length = source->GetCellLength(*this, index);
    if (length >= 0) {
        rect.SetSize(GetWay().axis, length);
    } else {
        LayoutRebuild::Now(object);
    }
    return Measure(index, *object);
}

SceneObject* RecyclingList::AskForCell(int index) {
    try {
        return source ? source->GetCell(*this, index) : nullptr;
    } catch (...) {
        Log::Exception(fmt::format("Entry {} of {} failed", index, GetObject()->GetPath()));
        return nullptr;
    }
}

SceneObject* RecyclingList::Take(SceneObject* pattern) {
    auto cell = std::find_if(cells.begin(), cells.end(), [pattern](const Cell& one) {
        return one.index == unused && one.object && one.pattern == pattern;
    });
    if (cell == cells.end()) {
        SceneObject* copy = pattern->Copy(GetObject());
        // Tells the list when the cell changes its size.
        LayoutElement::Of(*copy);
        cell = cells.insert(cells.end(), {copy, pattern});
    }
    cell->index = taken;
    cell->isOld = false;
    cell->object->SetActive(true);
    return cell->object;
}

/// Notes how long an entry's cell is. True when it was expected to be otherwise.
bool RecyclingList::Measure(int index, const SceneObject& cell) {
    const float length = GetWay().Along(cell.GetRectTransform()->GetSize()) + spacing;
    if (std::abs(length - lengths.Get(index)) < 0.01f) return false;
    lengths.Set(index, length);
    return true;
}

void RecyclingList::PlaceCells() {
    const Way& way = GetWay();
    GetRectTransform()->SetSize(way.axis, GetLength());
    for (const Cell& cell : cells) {
        RectTransform& rect = *cell.object->GetRectTransform();
        Vec2 place = rect.GetAnchoredPosition();
        if (cell.index < 0) {
            // One that was scrolled out stays switched on for the next entry, until the list rests.
            const float begin = way.sign * (way.Along(place) - way.FindPivot(rect)) - GetPosition();
            if (begin < GetWindowLength() && begin + way.Along(rect.GetSize()) > 0)
                cell.object->SetActive(false);
            continue;
        }
        const auto start = static_cast<float>(lengths.GetStart(cell.index));
        (way.axis == 0 ? place.x : place.y) = way.sign * (padding.*way.before + start) + way.FindPivot(rect);
        rect.SetAnchoredPosition(place);
    }
}

void RecyclingList::OnEnabled() {
    PlaceOf(*this); // or it says what is missing
    LayoutRebuild::Mark(GetObject());
}

void RecyclingList::OnLateFrame() {
    const RectTransform* rect = GetRectTransform();
    if (rect && (GetPosition() != shownPosition || rect->GetParentRect().Size() != lastViewportSize))
        return LayoutRebuild::Mark(GetObject());
    for (const Cell& cell : cells) {
        if (cell.index < 0 && cell.object) cell.object->SetActive(false);
    }
}
