#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/InputEvent.h"

#include <span>

/// The state of keys and touches, for code that checks it once per frame. A pressed mouse button is reported
/// as a touch. A touch that has ended is still listed in the frame in which its click is delivered.
namespace Input {

struct Touch {
    enum class Phase { Began, Moved, Resting, Ended };
    int finger = 0;
    Phase phase = Phase::Began;
    Vec2 position;
    Vec2 delta;
};

std::span<const Touch> GetTouches();
/// The position of the mouse or of the last touch.
Vec2 GetPointer();

/// Whether the key was pressed in this frame, is held down, or was released in this frame.
bool WasPressed(Key key);
bool IsHeld(Key key);
bool WasReleased(Key key);
/// Whether the selected object, such as an input field or a button, handled the press. Still true when the
/// key is released.
bool WasUsed(Key key);
bool IsShiftHeld();

} // namespace Input
