#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

/// Runs jobs on a thread of its own, one after the other, so that they don't delay a frame. The destructor
/// waits for the remaining jobs. To return results, use MainThread::Post.
class Worker {
public:
    ~Worker();

    void Do(std::function<void()> job);

    /// Waits until all jobs are done.
    void Finish();

private:
    void Run();

    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::function<void()>> jobs; ///< the running job stays in front
    bool isEnding = false;
    std::thread thread; ///< starts with the first job
};
