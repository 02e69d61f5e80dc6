#pragma once

#include <cstdint>
#include <functional>

/// Something that a routine or a task can wait for.
class Wait {
public:
    /// The points of a frame at which waits can end.
    enum class Point { Routines, EndOfFrame };

    Wait() = default;
    explicit Wait(std::function<bool()> condition, Point point = Point::Routines);

    /// Whether the wait is over at this point of the frame. Only EndOfFrame can end in the frame in which it
    /// began. If the condition throws, that is logged and the wait is over.
    bool IsOver(Point now) const;

private:
    std::function<bool()> condition;
    Point point = Point::Routines;
    std::int64_t startFrame = -1;
};

/// Ends in the next frame, after OnFrame.
Wait NextFrame();
Wait Frames(int count);
/// Seconds of game time, which follow the time scale.
Wait Seconds(double seconds);
Wait UnscaledSeconds(double seconds);
/// Ends when everything in this frame is updated and drawn.
Wait EndOfFrame();
/// Tests the condition once per frame, starting with the next one.
Wait Until(std::function<bool()> condition);
