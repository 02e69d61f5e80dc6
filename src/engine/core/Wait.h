#pragma once

#include <cstdint>
#include <functional>

/// What a routine or a task can wait for.
class Wait {
public:
    /// The two points of a frame at which waits end.
    enum class Point { Routines, EndOfFrame };

    Wait() = default;
    explicit Wait(std::function<bool()> condition, Point point = Point::Routines);

    /// Whether the wait is over at this point. It never ends in the frame and at the point where it began. A
    /// condition that throws is logged and counts as met.
    bool IsOver(Point now) const;

private:
    std::function<bool()> condition;
    Point point = Point::Routines;
    std::int64_t startFrame = -1;
};

/// Until the next frame, after its updates.
Wait NextFrame();
Wait Frames(int count);
/// Seconds of the game, which slow down and stop with the time scale.
Wait Seconds(double seconds);
Wait UnscaledSeconds(double seconds);
/// Until everything of this frame is done and drawn.
Wait EndOfFrame();
/// Tested once a frame, from the next one on.
Wait Until(std::function<bool()> condition);
