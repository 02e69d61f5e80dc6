#pragma once

#include "engine/ui/PointerEvents.h"

#include <vector>

/// The mouse or a finger. Tracks what it hovers over, presses, clicks and drags, and calls the handlers.
/// These may do anything, even end the game, so the event system never moves or destroys a Pointer object.
class Pointer {
public:
    explicit Pointer(int number) { event.pointer = number; }

    /// `isHasty` tells whether the press came too soon. Then it doesn't click objects that ignore hasty
    /// clicks; see EventSystem::BlockHastyInput.
    void Press(Vec2 position, bool isHasty);
    void Move(Vec2 position);
    void Release();
    void TurnWheel(Vec2 wheel);

    /// Updates what it hovers over, since objects may move under a resting pointer.
    void UpdateHover();
    /// Ends the press and the drag without a click. Called if their real end may never be reported, as when
    /// the window loses the focus.
    void Cancel();
    /// Prevents the current press from becoming a click on this object.
    void DropClick(const SceneObject& object);
    /// The same for any object that ignores hasty clicks; see IPointerClick::IgnoresHastyInput.
    void DropHastyClick();

private:
    bool IsMouse() const { return event.pointer == 0; }
    SceneObject* FindHit() const;
    void CountClicks();
    void Enter(SceneObject* hit);
    void BeginDrag();
    void EndDrag();
    void EndPress();

    PointerEvent event;
    /// The objects that it hovers over, innermost first.
    std::vector<Ref<SceneObject>> hovered;
    bool isDown = false;
    /// Whether it has a position even if it isn't down: true for the mouse from its first event on.
    bool hovers = false;
    /// Whether the press has moved far enough for a drag. At that moment, the object that handles the
    /// drag is chosen.
    bool hasMovedAway = false;
    /// The object that is clicked if the press ends on it.
    Ref<SceneObject> clickTarget;
    Ref<SceneObject> lastClickTarget;
    double lastClickTime = 0;
};
