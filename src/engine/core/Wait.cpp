/*
 * Builds waits from a point of the frame and an optional condition, which IsOver tests. The
 * functions with a count or duration fix the due frame or time when they are called, not when the
 * wait is first tested.
 */
#include "engine/core/Wait.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"

/// Frame times are added up, so six frames of 0.1 seconds may come out slightly shorter than 0.6.
static constexpr double rounding = 1e-6;

Wait::Wait(std::function<bool()> condition, Point point)
    : condition(std::move(condition))
    , point(point)
    , startFrame(point == Point::Routines ? Clock::Frame() : -1) {}

bool Wait::IsOver(Point now) const {
    const bool hasJustBegun = Clock::Frame() == startFrame;
    if (now != point || hasJustBegun) return false;
    try {
        return !condition || condition();
    } catch (...) {
        Log::Exception("A wait condition failed");
        return true;
    }
}

Wait NextFrame() {
    return Wait(nullptr);
}

Wait Frames(int count) {
    // Called in frame 10, Frames(3) ends in frame 13. Frames(0) still waits for the next frame,
    // because of startFrame.
    return Wait([due = Clock::Frame() + count] { return Clock::Frame() >= due; });
}

Wait Seconds(double seconds) {
    // At time 2, Seconds(0.6) is due at 2.599999.
    return Wait([due = Clock::Time() + seconds - rounding] { return Clock::Time() >= due; });
}

Wait UnscaledSeconds(double seconds) {
    return Wait([due = Clock::UnscaledTime() + seconds - rounding] { return Clock::UnscaledTime() >= due; });
}

Wait EndOfFrame() {
    return Wait(nullptr, Wait::Point::EndOfFrame);
}

Wait Until(std::function<bool()> condition) {
    return Wait(std::move(condition));
}
