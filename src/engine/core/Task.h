#pragma once

#include "engine/core/Log.h"
#include "engine/core/Wait.h"

#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

/// Keeps what waits in frames on behalf of tasks, and the delayed calls.
namespace Tasks {

void Resume(std::coroutine_handle<> waiting, Wait wait);
void Step(Wait::Point point);
/// Drops everything that still waits.
void Clear();

} // namespace Tasks

/// The outcome of a task, shared by whoever asks for it.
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
    T& Get() {
        if (error) {
            isErrorSeen = true;
            std::rethrow_exception(error);
        }
        return *value;
    }

    void Finish(std::optional<T> result, std::exception_ptr failure) {
        if (IsDone()) return;
        value = std::move(result);
        error = std::move(failure);
        for (const auto waiting : std::exchange(continuations, {})) waiting.resume();
    }
    void Await(std::coroutine_handle<> waiting) {
        if (isAbandoned) {
            Tasks::Resume(waiting, Until([] { return false; }));
        } else {
            continuations.push_back(waiting);
        }
    }
    /// The outcome will never come: those who wait for it end too.
    void Abandon() {
        isAbandoned = true;
        for (const auto waiting : std::exchange(continuations, {})) waiting.destroy();
    }

private:
    std::optional<T> value;
    std::exception_ptr error;
    bool isErrorSeen = false;
    bool isAbandoned = false;
    std::vector<std::coroutine_handle<>> continuations;
};

struct Nothing {};

/// A long operation on the main thread that belongs to nobody and yields a value or an exception:
///
///     Task<std::string> LoadName() {
///         const auto answer = co_await Fetch("/players/me");
///         co_return answer.name;
///     }
///
/// It starts at once and goes on when the handle is dropped; an error that nobody asked for is logged. After
/// each wait its author checks that what it writes to is still there. It can wait for any Wait and for other
/// tasks. GCC 12 destroys some temporaries in `co_await f(Temporary())` too early: name them first.
template <class T = void>
class Task {
public:
    using Value = std::conditional_t<std::is_void_v<T>, Nothing, T>;
    using State = TaskState<Value>;

    struct FrameWait {
        bool await_ready() const noexcept { return false; }
        void await_suspend(std::coroutine_handle<> waiting) { Tasks::Resume(waiting, std::move(wait)); }
        void await_resume() const noexcept {}
        Wait wait;
    };

    struct PromiseBase {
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
        template <class U>
        void return_value(U&& value) {
            this->result.emplace(std::forward<U>(value));
        }
    };
    struct VoidPromise : PromiseBase {
        void return_void() { this->result.emplace(); }
    };
    struct promise_type : std::conditional_t<std::is_void_v<T>, VoidPromise, ValuePromise> {};

    explicit Task(std::shared_ptr<State> state)
        : state(std::move(state)) {}

    bool IsDone() const { return state->IsDone(); }
    /// The value of a task that is done; throws its error.
    T GetResult() const {
        if constexpr (std::is_void_v<T>) {
            state->Get();
        } else {
            return state->Get();
        }
    }

    // For tasks that wait for this one.
    bool await_ready() const { return IsDone(); }
    void await_suspend(std::coroutine_handle<> waiting) const { state->Await(waiting); }
    T await_resume() const { return GetResult(); }

    /// For a routine that waits for it.
    Wait AsWait() const {
        return Wait([state = state] { return state->IsDone(); });
    }

private:
    std::shared_ptr<State> state;
};

/// The other end of a task whose outcome comes by a callback. When the last copy goes without an outcome,
/// those who wait end silently.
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
