#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/InputEvent.h"

#include <string>

class SceneObject;

/// Simulates touches and the keyboard, for tests and for `look`. Every input event runs a frame, so the game
/// has handled it when the call returns. Test fixtures derive from this class.
struct Hands {
    /// The finger stays down until Release. Finger 0 is the mouse, which also hovers without a press.
    static void Press(Vec2 place, int finger = 1);
    static void Move(Vec2 place, int finger = 1);
    static void Release(Vec2 place, int finger = 1);
    static void Tap(Vec2 place, int finger = 1);
    static void Drag(Vec2 from, Vec2 to, int finger = 1);

    /// Presses and releases a key.
    static void Press(Key key, bool withShift = false);
    static void Type(std::string text);

    /// Sends any other input event.
    static void Do(InputEvent event);

    /// Returns where to touch an object: its centre on the screen, whichever canvas or camera shows it.
    static Vec2 PlaceOf(const SceneObject& object);
};
