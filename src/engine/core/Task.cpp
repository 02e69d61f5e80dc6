#include "engine/core/Task.h"

#include "engine/core/WaitList.h"

namespace Tasks {

namespace {

WaitList<PausedTask> waiting;

} // namespace

void Resume(PausedTask task, Wait wait) {
    waiting.Add(std::move(wait), task);
}

void Step(Wait::Point point) {
    waiting.Step(point, [](PausedTask task) { task.GoOn(); });
}

void Clear() {
    for (const PausedTask task : waiting.TakeAll()) task.Drop();
}

} // namespace Tasks
