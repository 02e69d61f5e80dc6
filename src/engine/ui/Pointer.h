#pragma once

#include "engine/ui/PointerEvents.h"

#include <vector>

/// The mouse or a finger, as the event system sees it: what it rests on, presses, clicks and drags. Whatever
/// it calls may do anything to it, even end the game, so its owner keeps it in its place.
class Pointer {
public:
    explicit Pointer(int number) { event.pointer = number; }

    /// One that lacks a rest becomes no click where that matters; see EventSystem::AskForRest.
    void Press(Vec2 position, bool lacksRest);
    void Move(Vec2 position);
    void Release();
    void TurnWheel(Vec2 wheel);

    /// Things come and go under it while it rests.
    void UpdateHover();
    /// Takes its press and its drag back from who has them. Nobody may ever tell how they end.
    void Cancel();
    /// The present press becomes no click on this object.
    void DropClick(const SceneObject& object);
    /// The same wherever a click only counts after a rest.
    void DropHastyClick();

private:
    SceneObject* FindHit() const;
    void CountClicks();
    void Enter(SceneObject* hit);
    void BeginDrag();
    void EndDrag();
    void EndPress();

    PointerEvent event;
    /// What it has entered, innermost first.
    std::vector<Ref<SceneObject>> hovered;
    bool isDown = false;
    /// A mouse is somewhere from its first event on.
    bool hovers = false;
    /// Whether the press has left its place, so that it was decided who takes the drag.
    bool hasMovedAway = false;
    /// Who gets the click if it ends here.
    Ref<SceneObject> clickTarget;
    Ref<SceneObject> lastClickTarget;
    double lastClickTime = 0;
};
