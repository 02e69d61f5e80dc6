#include "engine/core/Routine.h"

#include "engine/core/SceneObject.h"

#include <vector>

struct RunningRoutine {
    RunningRoutine(Component* owner, Routine routine)
        : owner(owner)
        , routine(std::move(routine)) {}

    bool IsDue(Wait::Point point) const { return !hasEnded && Innermost().wait.IsOver(point); }

    /// Runs to the next wait, through as many inner routines as begin or end on the way.
    void Advance() {
        isRunning = true;
        while (!hasEnded) {
            Routine* current = &routine;
            Routine* outer = nullptr;
            while (current->handle.promise().inner) {
                outer = current;
                current = current->handle.promise().inner.get();
            }
            auto& promise = current->handle.promise();
            current->handle.resume();
            if (promise.inner) continue;
            if (!current->handle.done()) break;
            const std::exception_ptr error = promise.error;
            if (outer) {
                outer->handle.promise().inner.reset();
                outer->handle.promise().innerError = error;
                continue;
            }
            hasEnded = true;
            if (error) LogError(error);
        }
        isRunning = false;
        if (hasEnded) Free();
    }

    void Stop() {
        hasEnded = true;
        if (!isRunning) Free();
    }

    const Component* owner;
    bool hasEnded = false;

private:
    const Routine::promise_type& Innermost() const {
        const Routine* current = &routine;
        while (current->handle.promise().inner) current = current->handle.promise().inner.get();
        return current->handle.promise();
    }

    void Free() { const Routine freed = std::move(routine); }

    void LogError(const std::exception_ptr& error) const {
        try {
            std::rethrow_exception(error);
        } catch (...) {
            Log::Exception("A routine of " + owner->GetObject()->GetPath() + " failed");
        }
    }

    Routine routine;
    bool isRunning = false;
};

bool RoutineHandle::IsRunning() const {
    return running && !running->hasEnded;
}

void RoutineHandle::Stop() {
    if (running) running->Stop();
}

Wait RoutineHandle::AsWait() const {
    return Until([running = running] { return !running || running->hasEnded; });
}

namespace Routines {

namespace {

std::vector<std::shared_ptr<RunningRoutine>> routines;
bool isStepping = false;

void RemoveEnded() {
    std::erase_if(routines, [](const auto& one) { return one->hasEnded; });
}

} // namespace

RoutineHandle Start(Component* owner, Routine routine) {
    auto started = std::make_shared<RunningRoutine>(owner, std::move(routine));
    // Listed first, so that its first stretch can stop it.
    routines.push_back(started);
    started->Advance();
    return RoutineHandle(started);
}

void StopAll(const Component* owner) {
    for (std::size_t i = 0; i < routines.size(); ++i) {
        const auto one = routines[i];
        if (one->owner == owner && !one->hasEnded) one->Stop();
    }
}

void Step(Wait::Point point) {
    if (isStepping) return;
    isStepping = true;
    const std::size_t count = routines.size(); // those that start meanwhile have had their stretch
    for (std::size_t i = 0; i < count; ++i) {
        const auto one = routines[i];
        if (one->IsDue(point)) one->Advance();
    }
    isStepping = false;
    RemoveEnded();
}

void Clear() {
    for (std::size_t i = 0; i < routines.size(); ++i) routines[i]->Stop();
    if (!isStepping) RemoveEnded();
}

} // namespace Routines
