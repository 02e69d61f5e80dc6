#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/graphics/InputEvent.h"

class SceneObject;

/// What a pointer does, for the objects under it. One that nobody on an object wants goes on to the object
/// above.
struct PointerEvent {
    int pointer = 0;    ///< 0 is the mouse, touches count from 1
    Vec2 position;      ///< in pixels of the screen
    Vec2 delta;         ///< since the last event
    Vec2 pressPosition; ///< where it went down
    Vec2 wheel;
    int clickCount = 0; ///< of quick clicks on the same object, with this one
    bool isDragging = false;
    Ref<SceneObject> hit;     ///< the topmost thing under it
    Ref<SceneObject> pressed; ///< who took the press
    Ref<SceneObject> dragged; ///< who takes the drag

    /// Its place in the space of an object on a canvas.
    Vec2 GetPlaceIn(const Component& component) const;
};

// Components take part by implementing these. Enter and exit reach every object from the hit up to the root.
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
/// Down and up on the same object, without a drag in between.
struct IPointerClick {
    virtual void OnPointerClick(const PointerEvent& event) = 0;
    /// Whether it may do what the player regrets, so that EventSystem::AskForRest is about it.
    virtual bool NeedsRest() const { return true; }
};
/// The press that may become a drag. Like enter and exit it reaches every object from the hit up to the root;
/// `pressed` tells whose press it is.
struct IPotentialDrag {
    virtual void OnPotentialDrag(const PointerEvent& event) = 0;
};
/// A drag goes to the nearest who wants its direction, or else to the nearest at all.
struct IDrag {
    /// Asked when the pointer has left the place of its press.
    virtual bool WantsDrag([[maybe_unused]] const PointerEvent& event) const { return true; }
    virtual void OnBeginDrag([[maybe_unused]] const PointerEvent& event) {}
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag([[maybe_unused]] const PointerEvent& event) {}
};
/// The wheel goes to the nearest who wants it.
struct IScroll {
    virtual bool WantsScroll([[maybe_unused]] const PointerEvent& event) const { return true; }
    virtual void OnScroll(const PointerEvent& event) = 0;
};
struct ISelect {
    virtual void OnSelect() {}
    virtual void OnDeselect() {}
};
/// Return on the selected object.
struct ISubmit {
    virtual void OnSubmit() = 0;
};
/// Keys and text for the selected object. True when it used the event.
struct IKeyInput {
    virtual bool OnKeyInput(const InputEvent& event) = 0;
};
