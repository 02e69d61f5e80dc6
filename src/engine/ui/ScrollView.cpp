#include "engine/ui/ScrollView.h"

#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/LayoutRebuild.h"

REFLECT(ScrollView::Ends) {
    VALUES(Elastic, Hard, None);
}
REFLECT(ScrollView, Component) {
    FIELDS(isHorizontal, isVertical, ends, glides, speedKept, wheelStep, onValueChanged);
    OPTIONAL(content, viewport);
    METHODS(SetValue);
}

static const LayoutTag tag("scroll", "TouchArea, RectMask, ScrollView");

namespace {

/// How far the content moves if the finger pulls it this far beyond its end: less and less, and never by the
/// length of the whole window.
float FingerToContent(float fingerWay, float window) {
    return std::copysign(window - window / (std::abs(fingerWay) * 0.55f / window + 1), fingerWay);
}
/// The inverse of FingerToContent.
float ContentToFinger(float contentWay, float window) {
    const float share = std::min(std::abs(contentWay) / window, 0.99f);
    return std::copysign((window / (1 - share) - window) / 0.55f, contentWay);
}

/// Moves something that is `away` from its rest position back.
float SpringBack(float away, float& speed, float seconds) {
    // The exact solution of a critically damped spring, so that long frames do no harm.
    constexpr float rate = 15;
    const float pull = (speed + rate * away) * seconds;
    const float remaining = std::exp(-rate * seconds);
    const float next = (away + pull) * remaining;
    speed = (speed - rate * pull) * remaining;
    const bool isMoving = std::abs(next) > 0.5f || std::abs(speed) > 10;
    if (isMoving) return next;
    speed = 0;
    return 0;
}

/// Rounding makes positions that go through matrices differ slightly.
constexpr float tolerance = 0.05f;

bool IsNearly(Vec2 a, Vec2 b) {
    return (a - b).Length() < tolerance;
}

} // namespace

struct ScrollView::Axis {
    float windowMin;
    float window;
    float min;
    float length;
    float pivot;
    /// The scroll value while all of the content fits.
    float valueAtRest;

    float Hidden() const { return length - window; }
    bool Fits() const { return Hidden() < 0.5f; }
    float RestPosition() const { return windowMin - Hidden() * pivot; }

    /// How far the content would have to move to come to rest.
    float DistanceToRest() const {
        const float rest = Fits() ? RestPosition() : std::clamp(min, windowMin - Hidden(), windowMin);
        const float distance = rest - min;
        return std::abs(distance) < tolerance ? 0 : distance;
    }
    float Value() const {
        return Fits() ? valueAtRest + DistanceToRest() / window : (windowMin - min) / Hidden();
    }
    float MinAt(float value) const {
        return Fits() ? RestPosition() - (value - valueAtRest) * window : windowMin - value * Hidden();
    }
};

const RectTransform& ScrollView::GetWindow() const {
    return viewport ? *viewport : *GetRectTransform();
}

ScrollView::Axis ScrollView::GetAxis(float Vec2::*direction) const {
    const Rect window = GetWindow().GetRect();
    const Rect own = content->GetRect();
    const Affine toWindow = GetWindow().GetWorldMatrix().Inverse() * content->GetWorldMatrix();
    const Vec2 min = toWindow * own.Min();
    return {.windowMin = window.Min().*direction,
            .window = std::max(window.Size().*direction, 1.0f),
            .min = min.*direction,
            .length = (toWindow * own.Max() - min).*direction,
            .pivot = content->GetPivot().*direction,
            .valueAtRest = direction == &Vec2::x ? 0.0f : 1.0f};
}

/// Moves the content's lower left corner to this position in the window.
void ScrollView::MoveContentTo(Vec2 corner) {
    Vec2 by;
    for (const auto direction : directions) {
        if (Moves(direction)) by.*direction = corner.*direction - GetAxis(direction).min;
    }
    content->SetAnchoredPosition(content->GetAnchoredPosition() + by);
}

Vec2 ScrollView::GetValue() const {
    if (!content) return {0, 1};
    return {GetAxis(&Vec2::x).Value(), GetAxis(&Vec2::y).Value()};
}

void ScrollView::SetValueSilently(Vec2 place) {
    if (!content) return;
    velocity = {};
    MoveContentTo({GetAxis(&Vec2::x).MinAt(place.x), GetAxis(&Vec2::y).MinAt(place.y)});
    lastReported = GetScrollMetrics();
}

void ScrollView::SetValue(Vec2 place) {
    const ScrollMetrics before = lastReported;
    SetValueSilently(place);
    if (content && !lastReported.IsNearly(before)) onValueChanged(GetValue());
}

void ScrollView::Reveal(const RectTransform& part) {
    if (!content) return;
    LayoutRebuild::Now(GetObject());
    const Rect window = GetWindow().GetRect();
    const Affine toWindow = GetWindow().GetWorldMatrix().Inverse() * part.GetWorldMatrix();
    const Vec2 min = toWindow * part.GetRect().Min();
    const Vec2 max = toWindow * part.GetRect().Max();
    Vec2 corner = GetScrollMetrics().corner;
    for (const auto direction : directions) {
        const float hiddenBefore = window.Min().*direction - min.*direction;
        const float hiddenBehind = max.*direction - window.Max().*direction;
        if (hiddenBefore > 0) {
            corner.*direction += hiddenBefore;
        } else if (hiddenBehind > 0) {
            corner.*direction -= hiddenBehind;
        }
    }
    velocity = {};
    MoveContentTo(corner);
}

/// If there's no object called "content" in this view, the layout may have bound the field to one in another
/// view of the same file. The view then uses its first child.
void ScrollView::OnFieldsSet() {
    if (content && content->GetObject()->IsBelow(GetObject())) return;
    const auto& children = GetObject()->GetChildren();
    content = children.empty() ? nullptr : children.front()->GetRectTransform();
}

Vec2 ScrollView::GetVisibleShare() const {
    Vec2 share = {1, 1};
    if (!content) return share;
    for (const auto direction : directions) {
        const Axis axis = GetAxis(direction);
        if (!axis.Fits()) share.*direction = axis.window / axis.length;
    }
    return share;
}

ScrollView::ScrollMetrics ScrollView::GetScrollMetrics() const {
    const Axis x = GetAxis(&Vec2::x);
    const Axis y = GetAxis(&Vec2::y);
    return {.corner = {x.min, y.min}, .size = {x.length, y.length}, .window = {x.window, y.window}};
}

bool ScrollView::ScrollMetrics::IsNearly(const ScrollMetrics& other) const {
    return ::IsNearly(corner, other.corner) && ::IsNearly(size, other.size) &&
           ::IsNearly(window, other.window);
}

void ScrollView::OnLateFrame() {
    if (!content) return;
    const float seconds = Clock::UnscaledDelta();
    if (IsDragged()) {
        MeasureVelocity(seconds);
    } else {
        Glide(seconds);
    }
    const ScrollMetrics now = GetScrollMetrics();
    if (now.IsNearly(lastReported)) return;
    lastReported = now;
    onValueChanged(GetValue());
}

/// Averages the speed of the drag, mainly over the last twentieth of a second.
void ScrollView::MeasureVelocity(float seconds) {
    const Vec2 corner = GetScrollMetrics().corner;
    if (seconds > 0) velocity = Lerp(velocity, (corner - lastCorner) / seconds, 1 - std::exp(-seconds * 20));
    lastCorner = corner;
}

void ScrollView::Glide(float seconds) {
    if (velocity == Vec2() && ends == Ends::None) return;
    constexpr float slowest = 10; // units per second
    Vec2 corner;
    for (const auto direction : directions) {
        Axis axis = GetAxis(direction);
        float& speed = velocity.*direction;
        const float away = -axis.DistanceToRest();
        if (ends == Ends::Elastic && away != 0) {
            const float rest = axis.min - away;
            corner.*direction = rest + SpringBack(away, speed, seconds);
            continue;
        }
        axis.min += speed * seconds;
        const float wayBack = ends == Ends::Hard ? axis.DistanceToRest() : 0;
        corner.*direction = axis.min + wayBack;
        speed *= std::pow(speedKept, seconds);
        const bool hasHitEnd = wayBack != 0;
        if (std::abs(speed) < slowest || hasHitEnd) speed = 0;
    }
    MoveContentTo(corner);
}

void ScrollView::OnDisabled() {
    draggingPointer = -1;
    velocity = {};
}

void ScrollView::OnPotentialDrag(const PointerEvent&) {
    velocity = {};
}

bool ScrollView::WantsDrag(const PointerEvent& event) const {
    const Vec2 way = event.position - event.pressPosition;
    return std::abs(way.x) > std::abs(way.y) ? isHorizontal : isVertical;
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    if (IsDragged() || !content) return;
    draggingPointer = event.pointer;
    lastFingerPosition = event.GetPositionIn(GetWindow());
    lastCorner = GetScrollMetrics().corner;
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (event.pointer != draggingPointer || !content) return;
    const Vec2 position = event.GetPositionIn(GetWindow());
    const Vec2 way = position - lastFingerPosition;
    lastFingerPosition = position;
    Vec2 corner;
    for (const auto direction : directions)
        corner.*direction = FindPositionAfterDrag(GetAxis(direction), way.*direction);
    MoveContentTo(corner);
}

/// Where a drag puts the content's lower end. It starts from the content's current position, since a list may
/// have moved it to make room for a cell.
float ScrollView::FindPositionAfterDrag(Axis axis, float way) const {
    if (ends == Ends::None) return axis.min + way;
    if (ends == Ends::Hard) {
        axis.min += way;
        return axis.min + axis.DistanceToRest();
    }
    // Beyond its ends, the content moves less than the finger. So first put it where it would be if it had
    // followed the finger all the way, then move it, and then shorten its way beyond the end again.
    const float contentWay = -axis.DistanceToRest();
    axis.min += ContentToFinger(contentWay, axis.window) - contentWay;
    axis.min += way;
    const float fingerWay = -axis.DistanceToRest();
    const float rest = axis.min - fingerWay;
    return rest + FingerToContent(fingerWay, axis.window);
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    if (event.pointer != draggingPointer) return;
    draggingPointer = -1;
    if (!glides) velocity = {};
}

bool ScrollView::WantsScroll(const PointerEvent& event) const {
    if (std::abs(event.wheel.x) > std::abs(event.wheel.y)) return isHorizontal;
    if (isVertical) return true;
    // A horizontal view uses the vertical wheel too, unless a view around it scrolls vertically.
    for (const SceneObject* above = GetObject()->GetParent(); above; above = above->GetParent()) {
        const auto* view = above->GetComponent<ScrollView>();
        if (view && view->isVertical) return false;
    }
    return isHorizontal;
}

void ScrollView::OnScroll(const PointerEvent& event) {
    if (!content) return;
    velocity = {};
    Vec2 wheel = event.wheel;
    // Most mice have only a vertical wheel, so it scrolls horizontal views too.
    if (!isVertical && wheel.x == 0) wheel.x = -wheel.y;
    Vec2 corner;
    for (const auto direction : directions) {
        Axis axis = GetAxis(direction);
        axis.min -= wheel.*direction * wheelStep;
        corner.*direction = axis.min + (ends == Ends::None ? 0 : axis.DistanceToRest());
    }
    MoveContentTo(corner);
}
