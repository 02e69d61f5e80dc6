#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/PointerEvents.h"

#include <vector>

/// Delivers the player's touches and keys to the right objects, in the frame's input step.
namespace EventSystem {

/// The object that receives keys; null if nothing is selected.
SceneObject* GetSelected();
void Select(SceneObject* object);

/// All objects that a pointer can hit here, topmost first: graphics of canvases, and colliders in the world.
std::vector<SceneObject*> HitAll(Vec2 pixel);
/// The topmost of them; null if there is none.
SceneObject* Hit(Vec2 pixel);

/// Calls the handlers of the nearest object that has any, starting with this one and going up. Returns that
/// object, or null.
template <class Handler, class F>
SceneObject* Send(SceneObject* object, F&& call);
/// Calls the enabled handlers on this object only. Returns false if there are none.
template <class Handler, class F>
bool CallHandlers(SceneObject& object, F&& call);

/// Raised when the mouse has moved to another object; null if there is none under it.
inline Event<SceneObject*> onHovered;
/// Raised before an object handles a click.
inline Event<SceneObject&> onClick;

/// Keeps presses on this object that are still held from becoming clicks. Call it if such a press has already
/// had another effect.
void DropClicks(const SceneObject& object);

/// Registers a handler for Escape and the phone's "back" key. Only the handler that was added last is called,
/// and Input doesn't report the key then. Handlers whose owner is gone are skipped.
void PushBackHandler(Callback<> action);
void RemoveBackHandler(const Callback<>& action);
/// Raised for the same keys if there is no such handler. A listener that uses the key sets the flag.
inline Event<bool&> onBack;

/// Call when something new is about to appear. Ignores new presses and keys until it has been visible for
/// `seconds`, since the player meant them for what was there before.
void Pause(double seconds);
/// Keeps the player from clicking before having read new information, such as a price. Call it when the
/// information appears. Further clicks at the place of the last press are ignored until the player has
/// paused for a moment, and so are keys. If the information appeared by itself, all clicks in its first
/// moments are ignored. Harmless buttons still work (see IPointerClick::IgnoresHastyInput), and lists can
/// still be dragged.
void BlockHastyInput();
/// Whether the last key came too soon to press a button; for code that lets keys press buttons.
bool IsKeyHasty();
/// Whether clicks are ignored now, at least at the place of the last press.
bool IsPaused();

} // namespace EventSystem

#include "engine/core/SceneObject.h"

template <class Handler, class F>
bool EventSystem::CallHandlers(SceneObject& object, F&& call) {
    bool hasAny = false;
    const auto& components = object.GetComponents();
    for (std::size_t i = 0; i < components.size();) {
        Component* component = components[i];
        auto* handler = component->As<Handler>();
        if (handler && component->IsActiveAndEnabled()) {
            hasAny = true;
            try {
                call(*handler);
            } catch (...) {
                Log::Exception("An input handler of " + object.GetPath() + " failed");
            }
        }
        // The handler may have removed components.
        if (i < components.size() && components[i] == component) ++i;
    }
    return hasAny;
}

template <class Handler, class F>
SceneObject* EventSystem::Send(SceneObject* object, F&& call) {
    for (; object; object = object->GetParent()) {
        if (CallHandlers<Handler>(*object, call)) return object;
    }
    return nullptr;
}
