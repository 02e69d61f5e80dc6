#include "engine/ui/EventSystem.h"

#include "engine/core/Frame.h"
#include "engine/stage/Collider.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/InputQueue.h"
#include "engine/ui/InputState.h"
#include "engine/ui/KeyFocus.h"
#include "engine/ui/Pointer.h"

#include <algorithm>
#include <map>
#include <ranges>

Vec2 PointerEvent::GetPositionIn(const Component& component) const {
    const Canvas* canvas = Canvas::Of(component.GetObject());
    return component.GetTransform()->ToLocal(canvas ? canvas->ScreenToWorld(position) : position);
}

namespace EventSystem {

namespace {

InputQueue queue;
/// By finger ID. Never erased, since a pointer may be in the middle of a callback.
std::map<int, Pointer> pointers;
KeyFocus keys;

/// Visits the graphics of a canvas that a pointer can hit here, topmost first, until `visitor` returns true.
template <class F>
bool VisitGraphics(Drawable& drawable, Vec2 pixel, F& visitor) {
    auto* canvas = dynamic_cast<Canvas*>(&drawable);
    if (!canvas || !canvas->IsRoot()) return false;
    const Vec2 world = canvas->ScreenToWorld(pixel);
    const auto& graphics = canvas->GetGraphics();
    return std::any_of(graphics.rbegin(), graphics.rend(), [&](const Graphic* graphic) {
        const bool isHit = graphic->isPointerTarget && graphic->IsHit(world) &&
                           CanvasGroup::AllowsPointer(graphic->GetObject());
        return isHit && visitor(graphic->GetObject());
    });
}

/// Visits everything on screen that a pointer can hit at that pixel, topmost first, until
/// `visitor` returns true.
template <class F>
void VisitHits(Vec2 pixel, F visitor) {
    const auto& drawables = DrawList::Get();
    for (Drawable* drawable : drawables | std::views::reverse) {
        const bool isStopped = drawable->IsOverlay() && VisitGraphics(*drawable, pixel, visitor);
        if (isStopped) return;
    }
    // Canvases in the world are sorted among the other objects, so both are visited together.
    const auto colliders = Collider::HitAll(pixel);
    const auto visitColliders = [&](const Drawable* picture) {
        return std::any_of(colliders.begin(), colliders.end(), [&](const Collider* collider) {
            return collider->GetPicture() == picture && visitor(collider->GetObject());
        });
    };
    for (Drawable* drawable : drawables | std::views::reverse) {
        if (drawable->IsOverlay()) continue;
        const bool isStopped = VisitGraphics(*drawable, pixel, visitor) || visitColliders(drawable);
        if (isStopped) return;
    }
    visitColliders(nullptr); // those without a picture
}

void Handle(const InputEvent& event) {
    using Type = InputEvent::Type;
    switch (event.type) {
    case Type::PointerDown:
    case Type::PointerMove:
    case Type::PointerUp:
    case Type::Wheel: {
        Pointer& pointer = pointers.try_emplace(event.finger, event.finger).first->second;
        if (event.type == Type::PointerDown) return pointer.Press(event.position, queue.IsPressHasty());
        pointer.Move(event.position);
        if (event.type == Type::PointerUp) pointer.Release();
        if (event.type == Type::Wheel) pointer.TurnWheel(event.wheel);
        break;
    }
    case Type::KeyDown:
    case Type::KeyUp:
    case Type::Text:
    case Type::Composition:
        keys.Handle(event, queue.IsKeyHasty());
        break;
    case Type::FocusLost:
        for (auto& [finger, pointer] : pointers) pointer.Cancel();
        break;
    default:
        break;
    }
}

void Update() {
    queue.BeginFrame();
    while (const auto event = queue.Take()) Handle(*event);
    for (auto& [finger, pointer] : pointers) pointer.UpdateHover();
}

/// Pointers are reset, not erased: the click that has ended the game may still be running its handlers.
void Reset() {
    for (auto& [finger, pointer] : pointers) pointer = Pointer(finger);
    queue = {};
    keys = {};
    InputState::Reset();
}

[[maybe_unused]] const bool isPartOfFrame = [] {
    Stage::onInput.Add(&Update);
    Frame::onQuitting.Add(&Reset);
    return true;
}();

} // namespace

SceneObject* GetSelected() {
    return keys.GetSelected();
}
void Select(SceneObject* object) {
    keys.Select(object);
}

SceneObject* Hit(Vec2 pixel) {
    SceneObject* found = nullptr;
    VisitHits(pixel, [&](SceneObject* object) {
        found = object;
        return true; // stops at the topmost object
    });
    return found;
}

std::vector<SceneObject*> HitAll(Vec2 pixel) {
    std::vector<SceneObject*> found;
    VisitHits(pixel, [&](SceneObject* object) {
        found.push_back(object);
        return false; // continues with the objects below
    });
    return found;
}

void DropClicks(const SceneObject& object) {
    for (auto& [finger, pointer] : pointers) pointer.DropClick(object);
}

void PushBackHandler(Callback<> action) {
    keys.PushBackHandler(std::move(action));
}
void RemoveBackHandler(const Callback<>& action) {
    keys.RemoveBackHandler(action);
}

void Pause(double seconds) {
    queue.Pause(seconds);
}
void BlockHastyInput() {
    queue.BlockHastyInput();
    for (auto& [finger, pointer] : pointers) pointer.DropHastyClick();
}
bool IsKeyHasty() {
    return queue.IsKeyHasty();
}
bool IsPaused() {
    return queue.IsPaused();
}

} // namespace EventSystem
