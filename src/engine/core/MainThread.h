#pragma once

#include <functional>

/// The way from other threads to the game: what is posted runs on the main thread at the start of a frame, in
/// the order of posting. Something posted by a running action still runs in the same pass.
namespace MainThread {

/// May be called from any thread.
void Post(std::function<void()> action);

/// Runs what has been posted. The frame calls this; tests without frames call it themselves.
void RunPosted();

/// Waits until something is posted, at most this long. Lets a test or an idle client sleep.
void WaitForPost(double seconds);

/// Marks the calling thread as the main thread. Until then it is the one that loaded the program.
void Claim();
bool IsCurrent();

} // namespace MainThread
