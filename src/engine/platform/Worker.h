#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

/// A thread of its own for work that would hold up a frame. It does one job after another, in order;
/// destroying it waits for the rest. Results go back through MainThread::Post.
class Worker {
public:
    ~Worker();

    void Do(std::function<void()> job);

    /// Waits until everything is done.
    void Finish();

private:
    void Run();

    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::function<void()>> jobs; ///< the running one is still the first
    bool isEnding = false;
    std::thread thread; ///< starts with the first job
};
