#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/InputEvent.h"

#include <span>

/// The state of keys and touches, for code that looks once a frame. The mouse counts as a touch, and a touch
/// that ended still exists in the frame in which its click is delivered.
namespace Input {

struct Touch {
    enum class Phase { Began, Moved, Resting, Ended };
    int finger = 0;
    Phase phase = Phase::Began;
    Vec2 position;
    Vec2 delta;
};

std::span<const Touch> GetTouches();
/// Where the mouse or the last touch is.
Vec2 GetPointer();

/// Whether the key went down in this frame, is held, or came up in this frame.
bool WasPressed(Key key);
bool IsHeld(Key key);
bool WasReleased(Key key);
/// Whether its press was meant for a field or a selected button. Still true when it comes up.
bool WasUsed(Key key);
bool IsShiftHeld();

} // namespace Input
