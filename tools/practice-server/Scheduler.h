#pragma once

#include "Timers.h"

#include <functional>
#include <vector>

/// Lets battles, queues and challenges do what is due. Its seconds can pass faster than others, for clients
/// that play in accelerated time.
class Scheduler {
public:
    /// Does what is due, and tells when to come again.
    using Job = std::function<double(double now)>;

    Scheduler(Timers& timers, double speed, std::vector<Job> jobs);

    double Now() const;
    void RunDueJobs(); // also whenever something may have become due earlier

private:
    Timers& timers;
    double speed;
    std::vector<Job> jobs;
    Timer next;
};
