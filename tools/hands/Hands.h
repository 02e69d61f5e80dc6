#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/InputEvent.h"

#include <string>

class SceneObject;

/// A player's hands on the screen and the keyboard, for whoever plays without having any: tests, `look`, and
/// what plays by itself. A frame passes with every movement, so that the game has seen it when the call
/// returns. Fixtures derive from it.
struct Hands {
    /// Stays down until Release. Finger 0 is the mouse, which also counts while it only hovers.
    static void Press(Vec2 place, int finger = 1);
    static void Move(Vec2 place, int finger = 1);
    static void Release(Vec2 place, int finger = 1);
    static void Tap(Vec2 place, int finger = 1);
    static void Drag(Vec2 from, Vec2 to, int finger = 1);

    /// Down and up again.
    static void Press(Key key, bool withShift = false);
    static void Type(std::string text);

    /// Anything else that a device may tell.
    static void Do(InputEvent event);

    /// Where to touch an object: its middle as it stands on the screen, whatever canvas or camera shows it.
    static Vec2 PlaceOf(const SceneObject& object);
};
