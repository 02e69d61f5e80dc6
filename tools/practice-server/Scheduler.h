#pragma once

#include "Timers.h"

#include <functional>
#include <vector>

/// Runs the jobs of battles, queues and challenges when they are due. Its clock can run faster, for clients
/// that play in accelerated time.
class Scheduler {
public:
    /// Does what is due, and returns when to call it again.
    using Job = std::function<double(double now)>;

    Scheduler(Timers& timers, double speed, std::vector<Job> jobs);

    double Now() const;
    void RunDueJobs(); // must also be called if something may be due earlier

private:
    Timers& timers;
    double speed;
    std::vector<Job> jobs;
    Timer next;
};
