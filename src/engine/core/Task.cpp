#include "engine/core/Task.h"

#include "engine/core/WaitList.h"

namespace Tasks {

namespace {

WaitList<std::coroutine_handle<>> waiting;

} // namespace

void Resume(std::coroutine_handle<> handle, Wait wait) {
    waiting.Add(std::move(wait), handle);
}

void Step(Wait::Point point) {
    waiting.Step(point, [](std::coroutine_handle<> handle) { handle.resume(); });
}

void Clear() {
    for (const auto handle : waiting.TakeAll()) handle.destroy();
}

} // namespace Tasks
