#pragma once

#include "engine/core/Callback.h"

#include <functional>

class Component;
class SceneObject;

/// One frame of the game. It runs the steps below in this order. Higher parts of the engine add their own
/// actions to a step.
namespace Frame {

enum class Step {
    Input,
    /// Runs after scene changes, OnFirstFrame, OnFrame and routines.
    Updates,
    Tweens,
    LateUpdates,
    Layout,
    Draw,
    /// Runs after routines that wait for the end of the frame, and before destroyed objects are freed.
    End
};

/// Adds an action to a step. Actions of a step run in the order in which they were added, even those that are
/// added while the step runs.
void Add(Step step, std::function<void()> action);

/// Runs one frame that lasts `seconds`. If that is negative, it lasts as long as the time since
/// the previous one.
void Run(double seconds = -1);

/// Something on screen changed, so the next frame must be drawn.
void RequestDrawing();
/// Returns whether drawing was requested since the last call.
bool TakeDrawingRequest();

/// Raised with true when the application is paused, and with false when it resumes.
extern Event<bool> onPause;
/// Raised once when the application quits, before anything is destroyed.
extern Event<> onQuitting;

void Quit();
bool IsQuitting();

/// Destroys all scenes, routines, tasks and delayed calls, as at the end of the program. Tests use it
/// to start afresh.
void Shutdown();

} // namespace Frame
