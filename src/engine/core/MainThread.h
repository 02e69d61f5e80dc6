#pragma once

#include <functional>

/// Runs actions of other threads on the main thread. They run at the start of a frame, in the order in which
/// they were posted. If an action posts another one, that runs in the same frame.
namespace MainThread {

/// May be called from any thread.
void Post(std::function<void()> action);

/// Runs all posted actions. Each frame calls this; tests without frames call it themselves.
void RunPosted();

/// Waits until something is posted, but at most `seconds`. Lets tests and an idle client sleep.
void WaitForPost(double seconds);

/// Makes the calling thread the main thread. Before the first call, the main thread is the one that
/// loaded the program.
void Claim();
bool IsCurrent();

} // namespace MainThread
