/*
 * Calls the jobs with one reading of the scaled clock, then sets a single timer for the earliest
 * time that they return, or none if that is infinity.
 */
#include "Scheduler.h"

#include <algorithm>
#include <chrono>
#include <limits>

Scheduler::Scheduler(Timers& timers, double speed, std::vector<Job> jobs)
    : timers(timers)
    , speed(speed)
    , jobs(std::move(jobs)) {}

double Scheduler::Now() const {
    return speed * std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void Scheduler::RunDueJobs() {
    constexpr double never = std::numeric_limits<double>::infinity();
    const double now = Now();
    double due = never;
    for (const Job& job : jobs) {
        const double jobDue = job(now);
        due = std::min(due, jobDue);
    }
    // Timers drop fractions of a millisecond, and mustn't fire before the job is due.
    constexpr double margin = 0.001;
    // At speed 10, a job that is due 5 seconds ahead on this clock needs 0.501 real seconds.
    next = due == never ? nullptr : timers.After((due - now) / speed + margin, [this] { RunDueJobs(); });
}
