/*
 * Callers fill a queue of jobs that a single thread empties in order. One mutex guards the queue
 * and the ending flag; one condition variable reports new jobs as well as finished ones.
 */
#include "engine/platform/Worker.h"

#include "engine/core/Log.h"

Worker::~Worker() {
    {
        const std::lock_guard lock(mutex);
        isEnding = true;
    }
    changed.notify_all();
    if (thread.joinable()) thread.join();
}

void Worker::Do(std::function<void()> job) {
    {
        const std::lock_guard lock(mutex);
        jobs.push_back(std::move(job));
        if (!thread.joinable()) thread = std::thread(&Worker::Run, this);
    }
    // Wakes all, since Finish may wait here too; if only that one woke up, the new job would go
    // unnoticed.
    changed.notify_all();
}

void Worker::Finish() {
    std::unique_lock lock(mutex);
    // A job mustn't call this: it stays in the queue while it runs, so it would wait for itself.
    changed.wait(lock, [this] { return jobs.empty(); });
}

void Worker::Run() {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return isEnding || !jobs.empty(); });
        const bool isDone = jobs.empty(); // only if the worker is ending
        if (isDone) return;
        std::function<void()>& job = jobs.front(); // a deque, so it stays in place while others are added
        lock.unlock();
        try {
            job();
        } catch (...) {
            Log::Exception("A background job failed");
        }
        lock.lock();
        jobs.pop_front();
        changed.notify_all();
    }
}
