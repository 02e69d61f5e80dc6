#pragma once

#include "engine/core/Log.h"
#include "engine/core/MemberPromise.h"
#include "engine/core/Wait.h"

#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <stdexcept>
#include <utility>
#include <vector>

/// A task that is suspended by co_await.
class PausedTask {
public:
    template <class Promise>
    PausedTask(std::coroutine_handle<Promise> handle)
        : handle(handle)
        , promise(&handle.promise()) {}

    bool IsOwnerGone() const { return promise->IsOwnerGone(); }
    /// Destroys the task instead if its owner is gone.
    void Resume() const {
        if (IsOwnerGone()) {
            handle.destroy();
        } else {
            handle.resume();
        }
    }
    void Drop() const { handle.destroy(); }

private:
    std::coroutine_handle<> handle;
    const MemberPromise* promise;
};

/// Resumes tasks after a Wait.
namespace Tasks {

void ResumeAfter(Wait wait, PausedTask task);
void Step(Wait::Point point);
/// Destroys all tasks that still wait.
void Clear();

} // namespace Tasks

/// The result of a task. The coroutine and all Task objects that refer to it share it.
template <class T>
class TaskState {
public:
    ~TaskState() {
        if (!error || isErrorSeen) return;
        try {
            std::rethrow_exception(error);
        } catch (...) {
            Log::Exception("A task failed");
        }
    }

    bool IsDone() const { return value || error; }
    bool IsAbandoned() const { return isAbandoned; }
    T& Get() {
        if (error) {
            isErrorSeen = true;
            std::rethrow_exception(error);
        }
        if (!value) throw std::logic_error("the task has no result");
        return *value;
    }

    void Finish(std::optional<T> result, std::exception_ptr failure) {
        if (IsDone()) return;
        value = std::move(result);
        error = std::move(failure);
        const std::vector<PausedTask> waiting = std::exchange(continuations, {});
        for (const PausedTask task : waiting) task.Resume();
    }
    void Await(PausedTask task) {
        if (isAbandoned) {
            const Wait forever = Until([] { return false; });
            Tasks::ResumeAfter(forever, task);
        } else {
            continuations.push_back(task);
        }
    }
    /// Called if there will be no result. Destroys the tasks that wait for it.
    void Abandon() {
        isAbandoned = true;
        const std::vector<PausedTask> waiting = std::exchange(continuations, {});
        for (const PausedTask task : waiting) task.Drop();
    }

private:
    std::optional<T> value;
    std::exception_ptr error;
    bool isErrorSeen = false;
    bool isAbandoned = false;
    std::vector<PausedTask> continuations;
};

struct Nothing {};

/// A long operation on the main thread that returns a value or throws an exception:
///
///     Task<std::string> LoadName() {
///         const auto answer = co_await Fetch("/players/me");
///         co_return answer.name;
///     }
///
/// A task starts at once, and continues even if its Task object is destroyed. If it fails and nobody asks for
/// its result, the error is logged. A task can wait for a Wait and for other tasks. If it is a member
/// function of an Object, it ends with that object, and so do the tasks that wait for it. Any other task has
/// to check after each wait that the objects it uses still exist.
///
/// GCC 12 destroys some objects twice if they are created in the same expression as a co_await. These are
/// objects with a destructor that are
/// - aggregates in braces, such as {.name = text}, even as a default argument,
/// - lambdas that capture something by value, or
/// - created by a branch of ?:.
///
/// So start the task first, and then wait for it. ./check finds lines that don't (except default arguments):
///
///     const Task<> loading = Load({.name = text});
///     co_await loading;
template <class T = void>
class Task {
public:
    using Value = std::conditional_t<std::is_void_v<T>, Nothing, T>;
    using State = TaskState<Value>;

    struct FrameWait {
        bool await_ready() const noexcept { return false; }
        void await_suspend(PausedTask task) { Tasks::ResumeAfter(std::move(wait), task); }
        void await_resume() const noexcept {}
        Wait wait;
    };

    struct PromiseBase : MemberPromise {
        using MemberPromise::MemberPromise;
        ~PromiseBase() {
            if (!state->IsDone()) state->Abandon();
        }
        Task get_return_object() { return Task(state); }
        std::suspend_never initial_suspend() noexcept { return {}; }
        std::suspend_never final_suspend() noexcept {
            state->Finish(std::move(result), error);
            return {};
        }
        void unhandled_exception() { error = std::current_exception(); }

        FrameWait await_transform(Wait wait) { return {std::move(wait)}; }
        template <class Awaited>
        Awaited&& await_transform(Awaited&& awaited) {
            return std::forward<Awaited>(awaited);
        }

        std::shared_ptr<State> state = std::make_shared<State>();
        std::optional<Value> result;
        std::exception_ptr error;
    };
    struct ValuePromise : PromiseBase {
        using PromiseBase::PromiseBase;
        template <class U>
        void return_value(U&& value) {
            this->result.emplace(std::forward<U>(value));
        }
    };
    struct VoidPromise : PromiseBase {
        using PromiseBase::PromiseBase;
        void return_void() { this->result.emplace(); }
    };
    using OwnPromise = std::conditional_t<std::is_void_v<T>, VoidPromise, ValuePromise>;
    struct promise_type : OwnPromise {
        using OwnPromise::OwnPromise;
    };

    explicit Task(std::shared_ptr<State> state)
        : state(std::move(state)) {}

    bool IsDone() const { return state->IsDone(); }
    /// Returns the value of a finished task, or throws its error.
    T GetResult() const {
        if constexpr (std::is_void_v<T>) {
            state->Get();
        } else {
            return state->Get();
        }
    }

    // These let another task wait for this one.
    bool await_ready() const { return IsDone(); }
    void await_suspend(PausedTask task) const { state->Await(task); }
    T await_resume() const { return GetResult(); }

    /// Lets a routine wait for the task. If there will be no result, the routine gets an exception.
    Wait AsWait() const {
        return Wait([state = state] { return state->IsDone() || state->IsAbandoned(); });
    }

private:
    std::shared_ptr<State> state;
};

/// Creates a task that is finished by a callback instead of a coroutine. If all copies of the source are
/// destroyed before it is finished, the tasks that wait for it end silently.
template <class T = void>
class TaskSource {
public:
    using Value = typename Task<T>::Value;

    Task<T> GetTask() const { return Task<T>(shared->state); }
    void Finish(Value value = {}) const { shared->state->Finish(std::move(value), nullptr); }
    void Fail(std::exception_ptr error) const { shared->state->Finish(std::nullopt, std::move(error)); }
    bool IsDone() const { return shared->state->IsDone(); }

private:
    struct Shared {
        ~Shared() {
            if (!state->IsDone()) state->Abandon();
        }
        std::shared_ptr<TaskState<Value>> state = std::make_shared<TaskState<Value>>();
    };
    std::shared_ptr<Shared> shared = std::make_shared<Shared>();
};
