#include "engine/core/Routine.h"

#include "engine/core/SceneObject.h"

#include <unordered_map>
#include <vector>

struct RunningRoutine {
    RunningRoutine(Component* owner, Routine routine)
        : owner(owner)
        , routine(std::move(routine)) {}

    /// Resumes the routine if its wait is over.
    void Step(Wait::Point point) {
        if (hasEnded) return;
        isRunning = true; // if the condition calls Stop, the routine mustn't be freed yet
        const auto& promise = FindCurrent().current->handle.promise();
        const bool isDue = promise.IsOwnerGone() || promise.wait.IsOver(point);
        isRunning = false;
        if (hasEnded) {
            Free();
        } else if (isDue) {
            Advance();
        }
    }

    /// Runs to the next wait. Inner routines may begin and end on the way.
    void Advance() {
        isRunning = true;
        while (!hasEnded) {
            const auto [current, outer] = FindCurrent();
            const auto& promise = current->handle.promise();
            if (!promise.IsOwnerGone()) {
                current->handle.resume();
                if (promise.inner) continue; // it waits for an inner routine, which runs next
                if (!current->handle.done()) break;
            }
            Finish(promise.error, outer); // copies the error, since the promise may be freed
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
    struct Place {
        const Routine* current;
        const Routine* outer = nullptr;
    };
    /// Returns the innermost routine. But if the owner of an outer routine is gone, returns the outer one,
    /// since it ends together with the routines that it waits for.
    Place FindCurrent() const {
        Place place{&routine};
        while (true) {
            const auto& promise = place.current->handle.promise();
            if (!promise.inner || promise.IsOwnerGone()) return place;
            place = {promise.inner.get(), place.current};
        }
    }

    /// Ends the current routine. If an outer routine waits for it, the outer one gets the error. Otherwise
    /// the error is logged, and nothing is left to run.
    void Finish(std::exception_ptr error, const Routine* outer) {
        if (outer) {
            outer->handle.promise().inner.reset();
            outer->handle.promise().innerError = std::move(error);
        } else {
            hasEnded = true;
            if (error) LogError(error);
        }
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

using List = std::vector<std::shared_ptr<RunningRoutine>>;

List routines;
/// The same routines by owner. This keeps StopAll fast, which runs whenever an object returns to a pool.
std::unordered_map<const Component*, List> byOwner;
bool isStepping = false;

void RemoveEnded() {
    const auto hasEnded = [](const auto& routine) { return routine->hasEnded; };
    if (std::erase_if(routines, hasEnded) == 0) return;
    for (auto& [owner, owned] : byOwner) std::erase_if(owned, hasEnded);
    std::erase_if(byOwner, [](const auto& entry) { return entry.second.empty(); });
}

} // namespace

RoutineHandle Start(Component* owner, Routine routine) {
    auto started = std::make_shared<RunningRoutine>(owner, std::move(routine));
    // Added first, so that the routine can be stopped even before its first wait.
    routines.push_back(started);
    byOwner[owner].push_back(started);
    started->Advance();
    return RoutineHandle(started);
}

void StopAll(const Component* owner) {
    const auto found = byOwner.extract(owner);
    if (!found) return;
    for (const auto& routine : found.mapped()) routine->Stop();
}

void Step(Wait::Point point) {
    if (isStepping) return;
    isStepping = true;
    const std::size_t count = routines.size(); // excludes routines that start meanwhile: they have just run
    for (std::size_t i = 0; i < count; ++i) {
        const auto routine = routines[i]; // a copy, since the list may change
        routine->Step(point);
    }
    isStepping = false;
    RemoveEnded();
}

void Clear() {
    for (std::size_t i = 0; i < routines.size(); ++i) routines[i]->Stop();
    if (!isStepping) RemoveEnded();
}

} // namespace Routines
