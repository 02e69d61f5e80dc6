/*
 * Places a rectangle relative to that of its parent. The setters store anchors, pivot, position
 * and size difference, and ApplyAnchors derives the actual size and local position from them. If
 * the size changes, the children are placed anew, and so on down the tree. Read fills the same
 * fields from a short text.
 */
#include "engine/core/RectTransform.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/core/TreeChange.h"

#include <charconv>
#include <sstream>

REFLECT(RectTransform, Transform) {
    PROPERTY(anchorMin, GetAnchorMin, SetAnchorMin).Open();
    PROPERTY(anchorMax, GetAnchorMax, SetAnchorMax).Open();
    PROPERTY(pivot, GetPivot, SetPivot).Open();
    PROPERTY(anchoredPosition, GetAnchoredPosition, SetAnchoredPosition).Open();
    PROPERTY(sizeDelta, GetSizeDelta, SetSizeDelta).Open();
}

void RectTransform::SetAnchors(Vec2 min, Vec2 max) {
    if (anchorMin == min && anchorMax == max) return;
    anchorMin = min;
    anchorMax = max;
    ApplyAnchors();
}

void RectTransform::SetPivot(Vec2 value) {
    if (pivot == value) return;
    pivot = value;
    TreeChange change; // holds back all hooks until everything is updated
    // The pivot has no part in the size, so this normally ends before it reaches the children and
    // the hook. That's why both follow here.
    ApplyAnchors();
    // Children and drawings are positioned relative to the pivot, so both have to be updated.
    ApplyAnchorsBelow();
    change.Notify(*GetObject(), Hooks::Resized);
}

void RectTransform::SetAnchoredPosition(Vec2 position) {
    if (anchoredPosition == position) return;
    anchoredPosition = position;
    ApplyAnchors();
}

void RectTransform::SetSizeDelta(Vec2 delta) {
    if (sizeDelta == delta) return;
    sizeDelta = delta;
    ApplyAnchors();
}

// `min` is the distance of the lower left corner from anchorMin, `max` that of the upper right
// corner from anchorMax. With 10 and -10 and a pivot of 0.5, sizeDelta is -20 and anchoredPosition
// 10 - 20 * 0.5 = 0.
void RectTransform::SetOffsets(Vec2 min, Vec2 max) {
    sizeDelta = max - min;
    anchoredPosition = min + sizeDelta * pivot;
    ApplyAnchors();
}

void RectTransform::SetSize(int axis, float length) {
    SetSize(axis == 0 ? Vec2{length, size.y} : Vec2{size.x, length});
}

void RectTransform::SetSize(Vec2 newSize) {
    // Solves the size formula of ApplyAnchors for sizeDelta. If the anchors span a parent 800
    // wide, a width of 600 needs a sizeDelta of -200.
    SetSizeDelta(newSize - GetParentRect().Size() * (anchorMax - anchorMin));
}

Rect RectTransform::GetParentRect() const {
    const SceneObject* parent = GetObject()->GetParent();
    // Without a parent rectangle, the result is empty and at the origin, so anchors have no effect
    // and the size equals sizeDelta.
    return parent && parent->GetRectTransform() ? parent->GetRectTransform()->GetRect() : Rect();
}

Rect RectTransform::GetWorldRect() const {
    const Rect own = GetRect();
    const Affine& matrix = GetWorldMatrix();
    // The box starts at a real corner rather than at zero, or it would always include the origin.
    // All four corners count because of rotation: a square of 100 turned by 45 degrees needs a box
    // about 141 wide.
    Vec2 min = matrix * own.Min();
    Vec2 max = min;
    for (const Vec2 corner : {Vec2{own.x + own.width, own.y}, own.Max(), Vec2{own.x, own.y + own.height}}) {
        const Vec2 point = matrix * corner;
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    return Rect::FromCorners(min, max);
}

bool RectTransform::Contains(Vec2 world) const {
    // With a scale of 0 on an axis, no inverse can bring the point into local space, so nothing
    // counts as inside.
    return GetWorldMatrix().Determinant() != 0 && GetRect().Contains(ToLocal(world));
}

void RectTransform::SetLocalPosition(Vec2 position) {
    // Moves the anchored position by the same distance, so that the next ApplyAnchors arrives at
    // this position again. The difference has to be taken while localPosition is still the old
    // one.
    anchoredPosition += position - localPosition;
    Transform::SetLocalPosition(position);
}

void RectTransform::CopyPlacement(const RectTransform& other) {
    Transform::CopyPlacement(other);
    anchorMin = other.anchorMin;
    anchorMax = other.anchorMax;
    pivot = other.pivot;
    anchoredPosition = other.anchoredPosition;
    sizeDelta = other.sizeDelta;
    // The derived size is copied as well, since ApplyAnchors isn't run here.
    size = other.size;
}

void RectTransform::ApplyAnchors() {
    const Rect parent = GetParentRect();
    // The reference point lies between the anchors, at the pivot's fraction. In a parent that
    // starts at 0 and is 800 wide, anchors 0.25 and 0.75 with a pivot of 0.5 give 400. A sizeDelta
    // of -40 then makes the width 800 * 0.5 - 40 = 360.
    const Vec2 anchor = parent.Min() + parent.Size() * (anchorMin + (anchorMax - anchorMin) * pivot);
    const Vec2 newSize = parent.Size() * (anchorMax - anchorMin) + sizeDelta;
    const bool isResized = size != newSize;
    size = newSize;
    TreeChange change;
    // Calls the base version, since the one of this class would change anchoredPosition, too.
    Transform::SetLocalPosition(anchor + anchoredPosition);
    // Children depend on this rectangle's size and pivot, not on where it is, so a mere move ends
    // here.
    if (!isResized) return;

    MarkMoved(); // a new size counts as a move, too
    ApplyAnchorsBelow();
    change.Notify(*GetObject(), Hooks::Resized);
}

void RectTransform::ApplyAnchorsBelow() const {
    for (const SceneObject* child : GetObject()->GetChildren()) {
        // A child without a RectTransform is skipped, along with everything below it.
        if (RectTransform* rect = child->GetRectTransform()) rect->ApplyAnchors();
    }
}

namespace {

struct Place {
    const char* name;
    Vec2 anchor;
};

// Anchors are fractions of the parent, from the lower left corner. Read uses them as the pivot,
// too, so "top-right" joins the top right corners of both rectangles.
constexpr Place places[] = {
    {"center", {0.5f, 0.5f}}, {"top", {0.5f, 1}},      {"bottom", {0.5f, 0}},
    {"left", {0, 0.5f}},      {"right", {1, 0.5f}},    {"top-left", {0, 1}},
    {"top-right", {1, 1}},    {"bottom-left", {0, 0}}, {"bottom-right", {1, 0}},
};

/// Reads "12", "100%" or "100%-40". A percentage is stored in `share`, as a fraction of the parent's length.
bool ReadLength(std::string_view text, float& length, float& share) {
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, length);
    if (error != std::errc()) return false;
    const bool isShare = stop != end && *stop == '%';
    if (!isShare) {
        share = 0;
        // Anything after the number, as in "12px", makes the text invalid.
        return stop == end;
    }
    share = length / 100;
    // The number was the percentage, so the length starts again at 0: "50%" is a share of 0.5 and
    // a length of 0.
    length = 0;
    const char* rest = stop + 1;
    if (rest == end) return true;
    // "100%-40" is the parent's full length minus 40.
    if (*rest == '+') ++rest;
    return std::from_chars(rest, end, length).ptr == end;
}

bool ReadPair(std::string_view text, char separator, Vec2& lengths, Vec2& shares) {
    const std::size_t middle = text.find(separator);
    return middle != std::string_view::npos && ReadLength(text.substr(0, middle), lengths.x, shares.x) &&
           ReadLength(text.substr(middle + 1), lengths.y, shares.y);
}

} // namespace

// Everything is parsed before the first field is set, so a false result leaves the transform as it
// was.
bool RectTransform::Read(std::string_view text) {
    std::istringstream words{std::string(text)};
    std::string word;
    if (!(words >> word)) return false;

    if (word == "fill") {
        float margin = 0;
        float ignoredShare = 0;
        if (words >> word && !ReadLength(word, margin, ignoredShare)) return false;
        SetAnchors({0, 0}, {1, 1});
        // "fill 10" in a parent 800 wide gives a width of 780.
        SetOffsets({margin, margin}, {-margin, -margin});
        return true;
    }

    // Otherwise, it is a named place with a position and a size, such as "top 0,-40 800x64".
    const auto place =
        std::find_if(std::begin(places), std::end(places), [&](const Place& p) { return word == p.name; });
    if (place == std::end(places)) return false;
    Vec2 position;
    Vec2 length = {100, 100};
    Vec2 share;
    Vec2 ignoredShare;
    // The comma tells a position from a size, so they may come in either order, and both may be
    // left out.
    while (words >> word) {
        const bool isPosition = word.find(',') != std::string::npos;
        const bool isRead =
            isPosition ? ReadPair(word, ',', position, ignoredShare) : ReadPair(word, 'x', length, share);
        if (!isRead) return false;
    }
    // A length in percent moves the anchors apart, so that they span that part of the parent. The part is
    // aligned to the named place.
    const Vec2 min = place->anchor - share * place->anchor;
    SetPivot(place->anchor);
    // A negative percentage only moves anchorMax.
    anchorMin = {share.x > 0 ? min.x : place->anchor.x, share.y > 0 ? min.y : place->anchor.y};
    // For "right 50%x100%", the anchor is (1, 0.5) and the share (0.5, 1), so the anchors become
    // (0.5, 0) and (1, 1): the right half of the parent.
    anchorMax = anchorMin + share;
    anchoredPosition = position;
    // Without percentages, the anchors coincide and this is the whole size. "top 0,-40 800x64" is
    // 800 by 64, with its top edge 40 below the parent's.
    sizeDelta = length;
    ApplyAnchors();
    return true;
}
