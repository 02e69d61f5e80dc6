/*
 * Runs all parts and sets one timer for the earliest time that any of them asks for.
 */
#include "Clockwork.h"

#include <algorithm>
#include <chrono>
#include <limits>

Clockwork::Clockwork(Timers& timers, double speed, std::vector<Part> parts)
    : timers(timers)
    , speed(speed)
    , parts(std::move(parts)) {}

double Clockwork::Now() const {
    return speed * std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void Clockwork::Turn() {
    constexpr double never = std::numeric_limits<double>::infinity();
    const double now = Now();
    double due = never;
    for (const Part& part : parts) due = std::min(due, part(now));
    // Converts to real seconds: at speed 5, something due in 10 is 2 seconds away. The extra
    // millisecond avoids waking just too early.
    next = due == never ? nullptr : timers.After((due - now) / speed + 0.001, [this] { Turn(); });
}
