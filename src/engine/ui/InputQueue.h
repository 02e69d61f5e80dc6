#pragma once

#include "engine/graphics/InputEvent.h"

#include <deque>
#include <optional>

/// What the device tells, until its turn comes: a touch shows each of its phases in a frame of its own, and
/// what begins in a pause is dropped.
class InputQueue {
public:
    /// Adds what came since the last frame.
    void BeginFrame();
    /// The next event of this frame; none when the rest has to wait.
    std::optional<InputEvent> Take();

    void Pause(double seconds) { pauseLength = seconds; }
    bool IsPaused() const;

private:
    bool IsDropped(const InputEvent& event) const;

    std::deque<InputEvent> waiting;
    /// Of a pause that begins with the next frame, however long this one takes.
    double pauseLength = 0;
    double pauseEnd = 0;
};
