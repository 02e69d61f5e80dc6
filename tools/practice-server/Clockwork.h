#pragma once

#include "Timers.h"

#include <functional>
#include <vector>

/// Lets battles, queues and challenges do what is due. Its seconds can pass faster than others, for clients
/// that play in accelerated time.
class Clockwork {
public:
    /// Does what is due, and tells when to come again.
    using Part = std::function<double(double now)>;

    Clockwork(Timers& timers, double speed, std::vector<Part> parts);

    double Now() const;
    void Turn(); // also whenever something may have become due earlier

private:
    Timers& timers;
    double speed;
    std::vector<Part> parts;
    Timer next;
};
