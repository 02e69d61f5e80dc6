/*
 * Hands work from other threads to the main thread through one queue behind a mutex. Post appends
 * an action and wakes a waiting thread; RunPosted takes actions out one by one until none is left.
 * The queue also holds the id of the main thread, which Claim replaces and IsCurrent compares.
 */
#include "engine/core/MainThread.h"

#include "engine/core/Log.h"

#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace MainThread {

namespace {

struct Queue {
    std::mutex mutex;
    std::condition_variable filled;
    std::deque<std::function<void()>> actions;
    std::thread::id thread = std::this_thread::get_id();
};

Queue& GetQueue() {
    // Never destroyed: threads may still post while the program ends.
    static Queue& queue = *new Queue;
    return queue;
}

// Creates the queue while the program loads, so that `thread` isn't the id of whichever thread
// happens to call first.
[[maybe_unused]] const Queue& atLoadTime = GetQueue();

} // namespace

void Post(std::function<void()> action) {
    Queue& queue = GetQueue();
    {
        const std::lock_guard lock(queue.mutex);
        queue.actions.push_back(std::move(action));
    }
    queue.filled.notify_one();
}

void RunPosted() {
    Queue& queue = GetQueue();
    while (true) {
        std::function<void()> action;
        {
            // The lock ends before the action runs, so the action can itself call Post without a
            // deadlock.
            const std::lock_guard lock(queue.mutex);
            if (queue.actions.empty()) return;
            action = std::move(queue.actions.front());
            queue.actions.pop_front();
        }
        try {
            action();
        } catch (...) {
            Log::Exception("A posted action failed");
        }
    }
}

void WaitForPost(double seconds) {
    Queue& queue = GetQueue();
    std::unique_lock lock(queue.mutex);
    // The condition makes this return at once if an action is already queued, and ignores spurious
    // wake-ups.
    queue.filled.wait_for(lock, std::chrono::duration<double>(seconds),
                          [&] { return !queue.actions.empty(); });
}

void Claim() {
    GetQueue().thread = std::this_thread::get_id();
}

bool IsCurrent() {
    return GetQueue().thread == std::this_thread::get_id();
}

} // namespace MainThread
