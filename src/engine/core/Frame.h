#pragma once

#include "engine/core/Callback.h"

#include <functional>

class Component;
class SceneObject;

/// The heartbeat. One frame runs the steps below in this order; parts of the engine above the core add what
/// they do to a step.
namespace Frame {

enum class Step {
    Input,
    /// The core's own: scenes that are due, first frames, every component's frame, routines.
    Updates,
    Tweens,
    LateUpdates,
    Layout,
    Draw,
    /// The core's own: end-of-frame routines, destruction, freeing memory.
    End
};

/// Adds an action to a step. Actions of one step run in the order in which they were added, also one that is
/// added while the step runs.
void Add(Step step, std::function<void()> action);

/// Runs one frame that lasts so many seconds; a negative number takes them from the clock.
void Run(double seconds = -1);

/// Something on screen changed, so that the next frame must be drawn.
void RequestDrawing();
/// Whether drawing was requested since the last call.
bool TakeDrawingRequest();

/// The application was put aside, or came back.
extern Event<bool> onPause;
/// The application ends. Raised once, before anything is destroyed.
extern Event<> onQuitting;

void Quit();
bool IsQuitting();

/// Ends all scenes and everything that waits, as at the end of the program. Tests begin anew with it.
void Shutdown();

} // namespace Frame
