#include "engine/ui/Pointer.h"

#include "engine/core/Clock.h"
#include "engine/core/RectTransform.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"

#include <algorithm>

namespace {

/// A press becomes a drag after this distance, as a share of the screen's height.
constexpr float dragDistance = 0.012f;
/// The longest time between the clicks of a double-click, in seconds.
constexpr double clickPause = 0.3;

/// The nearest object with a handler for which `agrees` returns true, starting with this object and going up.
template <class Handler, class F>
SceneObject* FindHandler(SceneObject* object, F&& agrees) {
    for (; object; object = object->GetParent()) {
        for (Component* component : object->GetComponents()) {
            const auto* handler = component->As<Handler>();
            if (handler && component->IsActiveAndEnabled() && agrees(*handler)) return object;
        }
    }
    return nullptr;
}

template <class Handler>
SceneObject* FindHandler(SceneObject* object) {
    return FindHandler<Handler>(object, [](const Handler&) { return true; });
}

/// Returns the object that would get a click on `hit` if it is protected from hasty clicks, otherwise null.
SceneObject* FindProtectedTarget(SceneObject* hit) {
    SceneObject* target = FindHandler<IPointerClick>(hit);
    if (!target) return nullptr;
    const auto ignoresHaste = [](const IPointerClick& handler) { return handler.IgnoresHastyInput(); };
    // The search may go on to a parent, whose protection doesn't matter.
    const bool isProtected = FindHandler<IPointerClick>(target, ignoresHaste) == target;
    return isProtected ? target : nullptr;
}

/// Calls a function of all handlers on the object itself.
template <class Handler>
void Notify(SceneObject* object, void (Handler::*call)(const PointerEvent&), const PointerEvent& event) {
    if (object)
        EventSystem::CallHandlers<Handler>(*object, [&](Handler& handler) { (handler.*call)(event); });
}

} // namespace

void Pointer::Enter(SceneObject* hit) {
    event.hit = hit;
    // While an object such as a list is being dragged, the pointer hovers over nothing inside it.
    const bool isInDragged = event.isDragging && hit && event.dragged && hit->IsBelow(event.dragged);
    SceneObject* innermost = isInDragged ? event.dragged.Get() : hit;
    if (!innermost && hovered.empty()) return;
    // If the hovered object was destroyed, its reference is null, but its parents are still hovered.
    if (innermost && !hovered.empty() && hovered.front() == innermost) return;
    std::vector<Ref<SceneObject>> now;
    for (SceneObject* object = innermost; object; object = object->GetParent()) now.emplace_back(object);
    const auto before = std::exchange(hovered, now);
    const auto contains = [](const std::vector<Ref<SceneObject>>& list, const SceneObject* object) {
        return std::any_of(list.begin(), list.end(), [=](const auto& one) { return one.Get() == object; });
    };
    for (const Ref<SceneObject>& object : before) {
        if (object && !contains(now, object)) Notify(object, &IPointerExit::OnPointerExit, event);
    }
    for (const Ref<SceneObject>& object : now) {
        if (object && !contains(before, object)) Notify(object, &IPointerEnter::OnPointerEnter, event);
    }
    if (IsMouse()) EventSystem::onHovered(now.empty() ? nullptr : now.front().Get());
}

SceneObject* Pointer::FindHit() const {
    // A pressed button shrinks, so its edge may move away from the finger. It would then flicker and miss
    // taps. So if the finger is beside it, look slightly nearer to its middle.
    constexpr float shareOfWay = 0.06f; // from the finger to the middle
    SceneObject* hit = EventSystem::Hit(event.position);
    const SceneObject* pressed = event.pressed;
    const auto isPressed = [=](const SceneObject* one) {
        return one && (one == pressed || one->IsBelow(pressed));
    };
    const bool isBesidePressed = isDown && pressed && !isPressed(hit);
    if (!isBesidePressed || !pressed->GetRectTransform()) return hit;
    const Canvas* canvas = Canvas::Of(pressed);
    if (!canvas) return hit;
    const Vec2 middle = canvas->GetWorldToScreen() * pressed->GetRectTransform()->GetWorldRect().Center();
    SceneObject* nearby = EventSystem::Hit(Lerp(event.position, middle, shareOfWay));
    return isPressed(nearby) ? nearby : hit;
}

void Pointer::UpdateHover() {
    // Fingers only have a position while they are down.
    if (isDown || hovers) Enter(FindHit());
}

void Pointer::EndPress() {
    const PointerEvent last = event;
    clickTarget = nullptr;
    event.pressed = nullptr;
    Notify(last.pressed, &IPointerUp::OnPointerUp, last);
}

void Pointer::EndDrag() {
    const PointerEvent last = event;
    event.isDragging = false;
    event.dragged = nullptr;
    if (last.isDragging) Notify(last.dragged, &IDrag::OnEndDrag, last);
}

void Pointer::BeginDrag() {
    hasMovedAway = true;
    SceneObject* willing =
        FindHandler<IDrag>(event.dragged, [&](const IDrag& handler) { return handler.WantsDrag(event); });
    if (willing) event.dragged = willing;
    if (!event.dragged) return;
    event.isDragging = true;
    clickTarget = nullptr;
    if (event.dragged != event.pressed) EndPress(); // another object takes over
    Notify(event.dragged, &IDrag::OnBeginDrag, event);
}

void Pointer::Move(Vec2 position) {
    event.delta = position - event.position;
    event.position = position;
    hovers = IsMouse();
    UpdateHover();
    if (!isDown || event.delta == Vec2()) return;
    const float way = (position - event.pressPosition).Length();
    if (!hasMovedAway && way > dragDistance * Stage::GetSize().y) BeginDrag();
    if (event.isDragging) Notify(event.dragged, &IDrag::OnDrag, event);
}

void Pointer::Press(Vec2 position, bool isHasty) {
    event.position = position;
    event.pressPosition = position;
    event.delta = {};
    hovers = IsMouse();
    Enter(EventSystem::Hit(position)); // sets event.hit
    isDown = true;
    hasMovedAway = false;
    // A hasty press must not click, press or select this object.
    SceneObject* const protectedTarget = isHasty ? FindProtectedTarget(event.hit) : nullptr;
    if (!protectedTarget) EventSystem::Select(FindHandler<ISelect>(event.hit));

    clickTarget = protectedTarget ? nullptr : FindHandler<IPointerClick>(event.hit);
    CountClicks();
    event.dragged = FindHandler<IDrag>(event.hit);
    event.pressed = FindHandler<IPointerDown>(event.hit);
    if (event.pressed == protectedTarget) event.pressed = nullptr;
    if (!event.pressed) event.pressed = clickTarget;
    Notify(event.pressed, &IPointerDown::OnPointerDown, event);
    const auto pressedObjects = hovered; // handlers may change the list
    for (const Ref<SceneObject>& object : pressedObjects)
        Notify(object, &IPotentialDrag::OnPotentialDrag, event);
}

void Pointer::CountClicks() {
    const bool isQuick = Clock::UnscaledTime() - lastClickTime < clickPause;
    const bool isRepeated = clickTarget && clickTarget == lastClickTarget && isQuick;
    event.clickCount = isRepeated ? event.clickCount + 1 : 1;
}

void Pointer::Release() {
    if (!isDown) return;
    isDown = false;
    const Ref<SceneObject> target = clickTarget; // EndPress resets it
    EndPress();
    if (target && target == FindHandler<IPointerClick>(event.hit)) {
        lastClickTarget = target;
        lastClickTime = Clock::UnscaledTime();
        EventSystem::onClick(*target);
        Notify(target, &IPointerClick::OnPointerClick, event);
    }
    EndDrag();
    // The mouse stays where it is, but the finger has left the screen.
    if (!hovers) Enter(nullptr);
}

void Pointer::Cancel() {
    isDown = false;
    EndPress();
    EndDrag();
    Enter(nullptr);
}

void Pointer::DropClick(const SceneObject& object) {
    if (clickTarget == &object) clickTarget = nullptr;
}

void Pointer::DropHastyClick() {
    if (FindProtectedTarget(clickTarget)) clickTarget = nullptr;
}

void Pointer::TurnWheel(Vec2 wheel) {
    event.wheel = wheel;
    SceneObject* target =
        FindHandler<IScroll>(event.hit, [&](const IScroll& handler) { return handler.WantsScroll(event); });
    Notify(target, &IScroll::OnScroll, event);
    event.wheel = {};
}
