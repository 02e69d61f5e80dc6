/*
 * Keeps a number between two limits and shows it through the anchors of a fill and a handle.
 * Presses, drags and direction keys become a wanted value, which SetValue limits, stores, draws
 * through PlaceParts and, if it changed, reports. The parts are drawn at the value's share plus
 * glideOffset, so the value changes at once while the picture catches up. GlideFrom therefore has
 * to follow the change, with the share from before it.
 */
#include "engine/ui/Slider.h"

#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/WidgetParts.h"

REFLECT(Slider::Direction) {
    VALUES(Right, Left, Up, Down);
}
REFLECT(Slider, Selectable) {
    FIELDS(min, max, isWhole, direction, value, handleShare, onValueChanged);
    OPTIONAL(fill, handle);
    METHODS(SetValue);
}

static const LayoutTag tag("slider", "TouchArea, Slider", [](SceneObject& object) {
    using namespace WidgetParts;
    auto& slider = *object.GetComponent<Slider>();
    const Image* track = AddImage(object, "Track", "left 100%x20", "ui/slider/track");
    slider.fill = AddImage(*track->GetObject(), "Fill", "fill", "ui/slider/fill")->GetRectTransform();
    // The handle's parent is this inset object, not the track, so GetPlaceOnTrack measures the way
    // of the knob's middle. On a slider 300 wide, that way runs from 30 to 270.
    SceneObject& way = Add(object, "Way", "fill");
    Image* knob = AddImage(way, "Knob", "left 60x64", "ui/slider/knob");
    // Keeps the knob on the track at both ends.
    way.GetRectTransform()->SetOffsets({30, 0}, {-30, 0});
    knob->GetRectTransform()->SetPivot({0.5f, 0.5f});
    knob->GetRectTransform()->SetAnchoredPosition({});
    slider.handle = knob->GetRectTransform();
    slider.stateGraphic = knob;
});

void Slider::SetValue(float wanted) {
    const float before = value;
    SetValueSilently(wanted);
    if (value != before) onValueChanged(value);
}

void Slider::SetValueSilently(float wanted) {
    value = Clamp(wanted);
    PlaceParts();
}

float Slider::Clamp(float wanted) const {
    // Rounds before limiting, so that rounding can't leave the range: with limits of 0 and 10,
    // 12.4 becomes 12 and then 10. If the limits cross, min wins.
    return std::max(min, std::min(max, isWhole ? std::round(wanted) : wanted));
}

void Slider::SetMin(float limit) {
    min = limit;
    // Even if the value stays, its share of the range is different now, so the parts have to be
    // placed again.
    SetValue(value);
}
void Slider::SetMax(float limit) {
    max = limit;
    SetValue(value);
}
void Slider::SetWhole(bool wholeNumbers) {
    isWhole = wholeNumbers;
    SetValue(value);
}

float Slider::GetShare() const {
    return max > min ? (value - min) / (max - min) : 0;
}
void Slider::SetShare(float share) {
    SetValue(Lerp(min, max, share));
}

void Slider::SetDirection(Direction to) {
    direction = to;
    PlaceParts();
}
void Slider::SetHandleShare(float share) {
    handleShare = std::clamp(share, 0.0f, 1.0f);
    PlaceParts();
}

// Needs a fill, which PlaceParts checks first. A track 300 long and 20 thick gives 20 / 300, about
// 0.07.
float Slider::GetMinFill() const {
    const Image* picture = fill->GetObject()->GetComponent<Image>();
    const SceneObject* track = fill->GetObject()->GetParent();
    if (!picture || !picture->GetSprite() || picture->GetSprite()->border.IsEmpty() || !track) return 0;
    const Vec2 size = track->GetRectTransform()->GetSize();
    const float length = IsHorizontal() ? size.x : size.y;
    const float thickness = IsHorizontal() ? size.y : size.x;
    // A shorter fill would have no room for its round ends.
    return length > thickness ? thickness / length : 0;
}

void Slider::PlaceParts() {
    const auto span = [this](RectTransform& part, float from, float to) {
        // Left and Down count from the far end: the span from 0 to 0.3 becomes 0.7 to 1.
        const float lower = IsReversed() ? 1 - to : from;
        const float upper = IsReversed() ? 1 - from : to;
        if (IsHorizontal()) {
            part.SetAnchors({lower, part.GetAnchorMin().y}, {upper, part.GetAnchorMax().y});
        } else {
            part.SetAnchors({part.GetAnchorMin().x, lower}, {part.GetAnchorMax().x, upper});
        }
    };
    const float share = std::clamp(GetShare() + glideOffset, 0.0f, 1.0f);
    if (fill) span(*fill, 0, share > 0 ? std::max(share, GetMinFill()) : 0);
    // The handle can move only along the part it doesn't cover: a share of 0.5 with a handleShare
    // of 0.2 gives 0.4 to 0.6.
    const float handleStart = share * (1 - handleShare);
    if (handle) span(*handle, handleStart, handleStart + handleShare);
}

void Slider::OnFieldsSet() {
    value = Clamp(value);
    PlaceParts();
}

// The anchors are relative to the size, but GetMinFill depends on the track's proportions.
void Slider::OnResized() {
    PlaceParts();
}

float Slider::GetPlaceOnTrack(const PointerEvent& event) const {
    const RectTransform* part = handle ? handle.Get() : fill.Get();
    const SceneObject* above = part ? part->GetObject()->GetParent() : nullptr;
    const RectTransform* track = above ? above->GetRectTransform() : GetRectTransform();
    if (!track) return GetHandleMiddle(); // so that a drag changes nothing
    const Vec2 place = (event.GetPositionIn(*track) - track->GetRect().Min()) / track->GetSize();
    const float along = IsHorizontal() ? place.x : place.y;
    return IsReversed() ? 1 - along : along;
}

float Slider::GetHandleMiddle() const {
    return GetShare() * (1 - handleShare) + handleShare / 2;
}

void Slider::MoveTo(const PointerEvent& event) {
    const float middle = GetPlaceOnTrack(event) - gripOffset;
    // The inverse of GetHandleMiddle: with a handleShare of 0.2, a middle at 0.9 gives a share of
    // 1. A handle as long as the track can't move, and would divide by zero.
    if (handleShare < 1) SetShare((middle - handleShare / 2) / (1 - handleShare));
}

void Slider::OnPointerDown(const PointerEvent& event) {
    Selectable::OnPointerDown(event);
    valueBeforePress = value;
    if (!IsUsable()) return;
    const float before = GetShare() + glideOffset;
    // Puts the handle back at the value before the grip is measured, because the hit test uses its
    // rectangle while GetHandleMiddle ignores glideOffset.
    StopGliding();
    const bool isOnHandle = handle && handle->GetRect().Contains(event.GetPositionIn(*handle));
    // A finger at 0.53 on a handle whose middle is at 0.5 keeps the distance of 0.03, so the value
    // doesn't jump. Elsewhere, the middle comes to the finger.
    gripOffset = isOnHandle ? GetPlaceOnTrack(event) - GetHandleMiddle() : 0;
    MoveTo(event);
    GlideFrom(before);
}

void Slider::StopGliding() {
    Tween::StopAll(this);
    glideOffset = 0;
    PlaceParts();
}

void Slider::GlideFrom(float share) {
    Tween::StopAll(this);
    // If the share went from 0.2 to 0.8, this is -0.6: the parts are drawn at 0.2 first and arrive
    // as the offset reaches 0.
    glideOffset = share - GetShare();
    PlaceParts();
    if (glideOffset != 0)
        Tween::Value(this, glideOffset, 0.0f, 0.1f, [this](float remaining) {
            glideOffset = remaining;
            PlaceParts();
        }).Unscaled();
}

void Slider::OnPointerUp(const PointerEvent& event) {
    Selectable::OnPointerUp(event);
    // If the finger only scrolled the list around the slider, the value from before the press is restored.
    const bool isTaken = event.isDragging && event.dragged != GetObject();
    if (!isTaken || !IsUsable()) return;
    const float before = GetShare();
    SetValue(valueBeforePress);
    GlideFrom(before);
}

bool Slider::WantsDrag(const PointerEvent& event) const {
    const Vec2 way = event.position - event.pressPosition;
    return IsHorizontal() == (std::abs(way.x) >= std::abs(way.y));
}

void Slider::OnDrag(const PointerEvent& event) {
    if (IsUsable()) MoveTo(event);
}

bool Slider::OnKeyInput(const InputEvent& event) {
    const Vec2 arrow = event.type == InputEvent::Type::KeyDown ? DirectionOf(event.key) : Vec2();
    // On a reversed slider the sign flips, so with Direction::Left an arrow of x = -1 raises the
    // value.
    const float along = (IsHorizontal() ? arrow.x : arrow.y) * (IsReversed() ? -1.0f : 1.0f);
    if (along == 0 || !IsUsable()) return Selectable::OnKeyInput(event);
    const float before = GetShare();
    const float step = isWhole ? 1 : (max - min) / 10;
    SetValue(value + along * step);
    GlideFrom(before);
    return true;
}
