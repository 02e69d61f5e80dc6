#pragma once

#include "Timers.h"

#include <functional>
#include <vector>

/// Runs the jobs of battles, queues and challenges when they are due. Its clock can run faster, for clients
/// that play in accelerated time.
class Scheduler {
public:
    /// Handles everything that is due. Returns when to call it again.
    using Job = std::function<double(double now)>;

    Scheduler(Timers& timers, double speed, std::vector<Job> jobs);

    double Now() const;
    void RunDueJobs(); // call this after a change that may have made a job due earlier

private:
    Timers& timers;
    double speed;
    std::vector<Job> jobs;
    Timer next;
};
