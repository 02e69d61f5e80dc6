#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/graphics/InputEvent.h"

class SceneObject;

/// An event of a pointer. If no component of an object handles it, it goes to the object's parent.
struct PointerEvent {
    int pointer = 0;    ///< 0 is the mouse, touches start at 1
    Vec2 position;      ///< in pixels of the screen
    Vec2 delta;         ///< the movement since the last event
    Vec2 pressPosition; ///< the position at which it was pressed
    Vec2 wheel;
    int clickCount = 0; ///< the number of quick clicks on the same object, including this one
    bool isDragging = false;
    Ref<SceneObject> hit;     ///< the topmost object under it
    Ref<SceneObject> pressed; ///< the object that handles the press
    Ref<SceneObject> dragged; ///< the object that handles the drag

    /// The position in the coordinates of a component's object, which has to be on a canvas.
    Vec2 GetPositionIn(const Component& component) const;
};

// Components implement these to handle events. Enter and exit reach every object from the one under the
// pointer up to the root.
struct IPointerEnter {
    virtual void OnPointerEnter(const PointerEvent& event) = 0;
};
struct IPointerExit {
    virtual void OnPointerExit(const PointerEvent& event) = 0;
};
struct IPointerDown {
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};
struct IPointerUp {
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};
/// A press that was released on the same object, without a drag in between.
struct IPointerClick {
    virtual void OnPointerClick(const PointerEvent& event) = 0;
    /// Whether hasty clicks are ignored (see EventSystem::BlockHastyInput), because the player
    /// might regret them.
    virtual bool IgnoresHastyInput() const { return true; }
};
/// A press that may become a drag. Like enter and exit, it reaches every object up to the root; `pressed` is
/// the object that handles the press.
struct IPotentialDrag {
    virtual void OnPotentialDrag(const PointerEvent& event) = 0;
};
/// A drag. The nearest object that wants its direction handles it, or else the nearest object with a handler.
struct IDrag {
    /// Called once the pointer has moved far enough for a drag.
    virtual bool WantsDrag([[maybe_unused]] const PointerEvent& event) const { return true; }
    virtual void OnBeginDrag([[maybe_unused]] const PointerEvent& event) {}
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag([[maybe_unused]] const PointerEvent& event) {}
};
/// The mouse wheel. The nearest object that wants the event handles it.
struct IScroll {
    virtual bool WantsScroll([[maybe_unused]] const PointerEvent& event) const { return true; }
    virtual void OnScroll(const PointerEvent& event) = 0;
};
struct ISelect {
    virtual void OnSelect() {}
    virtual void OnDeselect() {}
};
/// The Return key was pressed on the selected object.
struct ISubmit {
    virtual void OnSubmit() = 0;
};
/// Keys and text for the selected object. Returns whether it has used the event.
struct IKeyInput {
    virtual bool OnKeyInput(const InputEvent& event) = 0;
};
