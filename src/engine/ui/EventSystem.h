#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/PointerEvents.h"

#include <vector>

/// Brings the player's touches and keys to the objects they are meant for, in the frame's input step.
namespace EventSystem {

/// The object that keys go to; none without any.
SceneObject* GetSelected();
void Select(SceneObject* object);

/// Everything that a pointer at this place would find, the topmost first: graphics of canvases, then
/// colliders of the world.
std::vector<SceneObject*> HitAll(Vec2 pixel);
/// The topmost of them.
SceneObject* Hit(Vec2 pixel);

/// Calls the nearest handler of an interface on the object or above it, as a pointer would; returns who took
/// it.
template <class Handler, class F>
SceneObject* Send(SceneObject* object, F&& call);
/// The same on this object alone; false when it has no handler.
template <class Handler, class F>
bool CallHandlers(SceneObject& object, F&& call);

/// The mouse rests on another object now, or on none.
inline Event<SceneObject*> onHovered;
/// An object is about to get a click.
inline Event<SceneObject&> onClick;

/// Presses that rest on this object become no clicks, since they have done something already.
void DropClicks(const SceneObject& object);

/// Escape, or the phone's "back", calls whoever asked last and is still there, and nobody else; Input doesn't
/// report it then.
void PushBackHandler(Callback<> action);
void RemoveBackHandler(const Callback<>& action);
/// The same when nobody asked. Who uses it says so.
inline Event<bool&> onBack;

/// Something new is about to be seen: presses and keys are dropped until it has been there for so many
/// seconds, since the player meant them for what was there before.
void Pause(double seconds);
/// There is something new to be read, such as a price. What came by itself can't have been in its first
/// moments; and who taps on and on doesn't read: where the last press was, clicks don't count until he rests
/// for a moment. Those that do no harm count all the same (IPointerClick::NeedsRest), and lists can be
/// dragged. The same goes for who presses a key on and on.
void AskForRest();
/// For whoever lets keys press buttons: whether the last one came without that rest.
bool DoKeysLackRest();
/// Whether clicks are lost now, at least where the last press was.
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
