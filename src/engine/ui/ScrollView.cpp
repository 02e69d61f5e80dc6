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

/// How far something gives that is pulled over its end: less and less, and never as far as the window goes.
float Stretch(float pull, float window) {
    return std::copysign(window - window / (std::abs(pull) * 0.55f / window + 1), pull);
}
/// The pull that stretches it so far.
float Pull(float stretched, float window) {
    const float share = std::min(std::abs(stretched) / window, 0.99f);
    return std::copysign((window / (1 - share) - window) / 0.55f, stretched);
}

/// Where a spring that doesn't swing brings something that is so far from its rest. Solved exactly, so that
/// long frames do no harm.
float SpringBack(float away, float& speed, float seconds) {
    constexpr float rate = 15;
    const float pull = (speed + rate * away) * seconds;
    const float left = std::exp(-rate * seconds);
    const float next = (away + pull) * left;
    speed = (speed - rate * pull) * left;
    if (std::abs(next) > 0.5f || std::abs(speed) > 10) return next;
    return speed = 0;
}

/// Places that go through matrices are never quite the same twice.
constexpr float tolerance = 0.05f;

bool IsAbout(Vec2 a, Vec2 b) {
    return (a - b).Length() < tolerance;
}

} // namespace

struct ScrollView::Axis {
    float windowMin;
    float window;
    float min;
    float length;
    float pivot;
    /// The value of a content that fits.
    float start;

    float Hidden() const { return length - window; }
    bool Fits() const { return Hidden() < 0.5f; }
    float Rest() const { return windowMin - Hidden() * pivot; }

    /// How far the content would have to move to rest.
    float Gap() const {
        const float gap = (Fits() ? Rest() : std::clamp(min, windowMin - Hidden(), windowMin)) - min;
        return std::abs(gap) < tolerance ? 0 : gap;
    }
    float Value() const { return Fits() ? start + Gap() / window : (windowMin - min) / Hidden(); }
    float MinAt(float value) const {
        return Fits() ? Rest() - (value - start) * window : windowMin - value * Hidden();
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
            .start = direction == &Vec2::x ? 0.0f : 1.0f};
}

/// Moves the content's lower left corner to a place in the window.
void ScrollView::Place(Vec2 corner) {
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
    Place({GetAxis(&Vec2::x).MinAt(place.x), GetAxis(&Vec2::y).MinAt(place.y)});
    told = GetScrollMetrics();
}

void ScrollView::SetValue(Vec2 place) {
    const ScrollMetrics before = told;
    SetValueSilently(place);
    if (content && !told.IsAbout(before)) onValueChanged(GetValue());
}

void ScrollView::Reveal(const RectTransform& part) {
    if (!content) return;
    LayoutRebuild::Now(GetObject());
    const Rect window = GetWindow().GetRect();
    const Affine toWindow = GetWindow().GetWorldMatrix().Inverse() * part.GetWorldMatrix();
    const Vec2 min = toWindow * part.GetRect().Min(), max = toWindow * part.GetRect().Max();
    Vec2 corner = GetScrollMetrics().corner;
    for (const auto direction : directions) {
        const float before = window.Min().*direction - min.*direction,
                    behind = max.*direction - window.Max().*direction;
        if (before > 0) {
            corner.*direction += before;
        } else if (behind > 0) {
            corner.*direction -= behind;
        }
    }
    velocity = {};
    Place(corner);
}

/// What a layout leaves open may have been found in another view of its file.
void ScrollView::OnFieldsSet() {
    if (content && content->GetObject()->IsBelow(GetObject())) return;
    const auto& children = GetObject()->GetChildren();
    content = children.empty() ? nullptr : children.front()->GetRectTransform();
}

Vec2 ScrollView::GetSeenShare() const {
    Vec2 share = {1, 1};
    for (const auto direction : directions) {
        const Axis axis = content ? GetAxis(direction) : Axis{};
        if (content && !axis.Fits()) share.*direction = axis.window / axis.length;
    }
    return share;
}

ScrollView::ScrollMetrics ScrollView::GetScrollMetrics() const {
    const Axis x = GetAxis(&Vec2::x);
    const Axis y = GetAxis(&Vec2::y);
    return {{x.min, y.min}, {x.length, y.length}, {x.window, y.window}};
}

bool ScrollView::ScrollMetrics::IsAbout(const ScrollMetrics& other) const {
    return ::IsAbout(corner, other.corner) && ::IsAbout(size, other.size) && ::IsAbout(window, other.window);
}

void ScrollView::OnLateFrame() {
    if (!content) return;
    const float seconds = Clock::UnscaledDelta();
    if (IsDragged()) {
        Measure(seconds);
    } else {
        Glide(seconds);
    }
    const ScrollMetrics now = GetScrollMetrics();
    if (now.IsAbout(told)) return;
    told = now;
    onValueChanged(GetValue());
}

/// Takes the speed of the drag, mostly that of the last twentieth of a second.
void ScrollView::Measure(float seconds) {
    const Vec2 corner = GetScrollMetrics().corner;
    if (seconds > 0) velocity = Lerp(velocity, (corner - last) / seconds, 1 - std::exp(-seconds * 20));
    last = corner;
}

void ScrollView::Glide(float seconds) {
    if (velocity == Vec2() && ends == Ends::None) return;
    Vec2 corner;
    for (const auto direction : directions) {
        Axis axis = GetAxis(direction);
        float& speed = velocity.*direction;
        const float away = -axis.Gap();
        if (ends == Ends::Elastic && away != 0) {
            corner.*direction = axis.min - away + SpringBack(away, speed, seconds);
            continue;
        }
        axis.min += speed * seconds;
        const float gap = ends == Ends::Hard ? axis.Gap() : 0;
        corner.*direction = axis.min + gap;
        speed *= std::pow(speedKept, seconds);
        if (std::abs(speed) < 10 || gap != 0) speed = 0;
    }
    Place(corner);
}

void ScrollView::OnDisabled() {
    dragger = -1;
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
    dragger = event.pointer;
    finger = event.GetPlaceIn(GetWindow());
    last = GetScrollMetrics().corner;
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (event.pointer != dragger || !content) return;
    const Vec2 now = event.GetPlaceIn(GetWindow());
    const Vec2 way = now - std::exchange(finger, now);
    Vec2 corner;
    for (const auto direction : directions) {
        // From where the content is now: a list may have moved it to make room for a cell.
        Axis axis = GetAxis(direction);
        if (ends == Ends::Elastic) axis.min += axis.Gap() + Pull(-axis.Gap(), axis.window);
        axis.min += way.*direction;
        corner.*direction = axis.min;
        if (ends != Ends::None) corner.*direction += axis.Gap();
        if (ends == Ends::Elastic) corner.*direction += Stretch(-axis.Gap(), axis.window);
    }
    Place(corner);
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    if (event.pointer != dragger) return;
    dragger = -1;
    if (!glides) velocity = {};
}

/// A view that only goes sideways takes the wheel too, unless one around it goes up and down.
bool ScrollView::WantsScroll(const PointerEvent& event) const {
    if (std::abs(event.wheel.x) > std::abs(event.wheel.y)) return isHorizontal;
    if (isVertical) return true;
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
    if (!isVertical && wheel.x == 0) wheel.x = -wheel.y;
    Vec2 corner;
    for (const auto direction : directions) {
        Axis axis = GetAxis(direction);
        axis.min -= wheel.*direction * wheelStep;
        corner.*direction = axis.min + (ends == Ends::None ? 0 : axis.Gap());
    }
    Place(corner);
}
