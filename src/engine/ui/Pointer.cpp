#include "engine/ui/Pointer.h"

#include "engine/core/Clock.h"
#include "engine/core/RectTransform.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"

#include <algorithm>

namespace {

/// A finger that has moved this share of the screen's height drags.
constexpr float dragDistance = 0.012f;
/// Seconds between two clicks that count as a double one.
constexpr double clickPause = 0.3;

/// The nearest object, from this one up, with a handler that agrees.
template <class Handler, class F>
SceneObject* FindTaker(SceneObject* object, F&& agrees) {
    for (; object; object = object->GetParent()) {
        for (Component* component : object->GetComponents()) {
            const auto* handler = component->As<Handler>();
            if (handler && component->IsActiveAndEnabled() && agrees(*handler)) return object;
        }
    }
    return nullptr;
}

template <class Handler>
SceneObject* FindTaker(SceneObject* object) {
    return FindTaker<Handler>(object, [](const Handler&) { return true; });
}

/// Who would get a click there, if it only counts after a rest.
SceneObject* FindWhoNeedsRest(SceneObject* hit) {
    SceneObject* taker = FindTaker<IPointerClick>(hit);
    const auto needsRest = [](const IPointerClick& handler) { return handler.NeedsRest(); };
    return taker && FindTaker<IPointerClick>(taker, needsRest) == taker ? taker : nullptr;
}

/// Calls an operation of all handlers on the object itself.
template <class Handler>
void Tell(SceneObject* object, void (Handler::*call)(const PointerEvent&), const PointerEvent& event) {
    if (object)
        EventSystem::CallHandlers<Handler>(*object, [&](Handler& handler) { (handler.*call)(event); });
}

} // namespace

void Pointer::Enter(SceneObject* hit) {
    event.hit = hit;
    // Who drags a list touches nothing in it any more.
    const bool isInside = event.isDragging && hit && event.dragged && hit->IsBelow(event.dragged);
    SceneObject* top = isInside ? event.dragged.Get() : hit;
    if (over.empty() ? !top : over.front() == top && top) return;
    std::vector<Ref<SceneObject>> entered;
    for (SceneObject* object = top; object; object = object->GetParent()) entered.emplace_back(object);
    const auto left = std::exchange(over, entered);
    const auto contains = [](const std::vector<Ref<SceneObject>>& list, const SceneObject* object) {
        return std::any_of(list.begin(), list.end(), [=](const auto& one) { return one.Get() == object; });
    };
    for (const Ref<SceneObject>& object : left) {
        if (object && !contains(entered, object)) Tell(object, &IPointerExit::OnPointerExit, event);
    }
    for (const Ref<SceneObject>& object : entered) {
        if (object && !contains(left, object)) Tell(object, &IPointerEnter::OnPointerEnter, event);
    }
    if (event.pointer == 0) EventSystem::onHovered(entered.empty() ? nullptr : entered.front().Get());
}

/// A pressed button gives way and mustn't lose a finger at its edge by that, or it would quiver and miss
/// taps.
SceneObject* Pointer::FindHit() const {
    constexpr float widestGap = 0.06f; // of the way to its middle
    SceneObject* hit = EventSystem::Hit(event.position);
    const SceneObject* pressed = event.pressed;
    const auto isPressed = [=](const SceneObject* one) {
        return one && (one == pressed || one->IsBelow(pressed));
    };
    const Canvas* canvas = isDown && pressed && !isPressed(hit) ? Canvas::Of(pressed) : nullptr;
    if (!canvas || !pressed->GetRectTransform()) return hit;
    const Vec2 middle = canvas->GetWorldToScreen() * pressed->GetRectTransform()->GetWorldRect().Center();
    SceneObject* nearby = EventSystem::Hit(Lerp(event.position, middle, widestGap));
    return isPressed(nearby) ? nearby : hit;
}

void Pointer::Look() {
    // A finger that isn't down isn't there.
    if (isDown || hovers) Enter(FindHit());
}

void Pointer::EndPress() {
    const PointerEvent last = event;
    clicked = nullptr;
    event.pressed = nullptr;
    Tell(last.pressed, &IPointerUp::OnPointerUp, last);
}

void Pointer::EndDrag() {
    const PointerEvent last = event;
    event.isDragging = false;
    event.dragged = nullptr;
    if (last.isDragging) Tell(last.dragged, &IDrag::OnEndDrag, last);
}

void Pointer::BeginDrag() {
    hasLeft = true;
    SceneObject* taker =
        FindTaker<IDrag>(event.dragged, [&](const IDrag& handler) { return handler.WantsDrag(event); });
    event.dragged = taker ? taker : event.dragged.Get();
    if (!event.dragged) return;
    event.isDragging = true;
    clicked = nullptr;
    if (event.dragged != event.pressed) EndPress();
    Tell(event.dragged, &IDrag::OnBeginDrag, event);
}

void Pointer::Move(Vec2 position) {
    event.delta = position - event.position;
    event.position = position;
    hovers = event.pointer == 0;
    Look();
    if (!isDown || event.delta == Vec2()) return;
    const float way = (position - event.pressPosition).Length();
    if (!hasLeft && way > dragDistance * Stage::GetSize().y) BeginDrag();
    if (event.isDragging) Tell(event.dragged, &IDrag::OnDrag, event);
}

void Pointer::Press(Vec2 position, bool lacksRest) {
    event.position = event.pressPosition = position;
    event.delta = {};
    hovers = event.pointer == 0;
    Enter(EventSystem::Hit(position));
    isDown = true;
    hasLeft = false;
    SceneObject* const lost = lacksRest ? FindWhoNeedsRest(event.hit) : nullptr;
    if (!lost) EventSystem::Select(FindTaker<ISelect>(event.hit));

    clicked = lost ? nullptr : FindTaker<IPointerClick>(event.hit);
    const bool isRepeated =
        clicked && clicked == lastClicked && Clock::UnscaledTime() - lastClick < clickPause;
    event.clickCount = isRepeated ? event.clickCount + 1 : 1;
    event.dragged = FindTaker<IDrag>(event.hit);
    event.pressed = FindTaker<IPointerDown>(event.hit);
    if (event.pressed == lost) event.pressed = nullptr;
    if (!event.pressed) event.pressed = clicked;
    Tell(event.pressed, &IPointerDown::OnPointerDown, event);
    for (const Ref<SceneObject>& object : std::vector(over))
        Tell(object, &IPotentialDrag::OnPotentialDrag, event);
}

void Pointer::Release() {
    if (!std::exchange(isDown, false)) return;
    const Ref<SceneObject> meant = clicked;
    EndPress();
    if (meant && meant == FindTaker<IPointerClick>(event.hit)) {
        lastClicked = meant;
        lastClick = Clock::UnscaledTime();
        EventSystem::onClick(*meant);
        Tell(meant, &IPointerClick::OnPointerClick, event);
    }
    EndDrag();
    // A mouse stays where it is, a finger is gone.
    if (!hovers) Enter(nullptr);
}

void Pointer::Cancel() {
    isDown = false;
    EndPress();
    EndDrag();
    Enter(nullptr);
}

void Pointer::DropClick(const SceneObject& object) {
    if (clicked == &object) clicked = nullptr;
}

void Pointer::DropRashClick() {
    if (FindWhoNeedsRest(clicked)) clicked = nullptr;
}

void Pointer::TurnWheel(Vec2 wheel) {
    event.wheel = wheel;
    SceneObject* taker =
        FindTaker<IScroll>(event.hit, [&](const IScroll& handler) { return handler.WantsScroll(event); });
    Tell(taker, &IScroll::OnScroll, event);
    event.wheel = {};
}
