/*
 * Holds paused tasks with their waits in one shared list; Step resumes them, or destroys those
 * whose owner is gone.
 */
#include "engine/core/Task.h"

#include "engine/core/WaitList.h"

namespace Tasks {

namespace {

WaitList<PausedTask> waiting;

} // namespace

void ResumeAfter(Wait wait, PausedTask task) {
    waiting.Add(std::move(wait), task);
}

void Step(Wait::Point point) {
    waiting.Step(point, [](PausedTask task) { task.Resume(); });
}

void Clear() {
    for (const PausedTask task : waiting.TakeAll()) task.Drop();
}

} // namespace Tasks
