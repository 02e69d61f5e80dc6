#pragma once

#include "engine/core/MemberPromise.h"
#include "engine/core/Wait.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

class Component;
struct RunningRoutine;

/// A function that runs over several frames on behalf of a component:
///
///     Routine Blink() {
///         for (int i = 0; i < 3; ++i) {
///             light->SetEnabled(!light->IsEnabled());
///             co_await Seconds(0.2f);
///         }
///     }
///     ...
///     StartRoutine(Blink());
///
/// A routine can wait for a Wait, for a Task, and for another routine, which then runs as a part of it. It
/// ends when its component is destroyed or the component's object is deactivated. If it is a member function
/// of another object, it also ends when that object is destroyed, and a routine that waits for it continues.
///
/// Take parameters by value: the routine keeps copies of them. Only short routines should be lambdas, because
/// a lambda's captures may be destroyed before the routine ends. See Task.h for what an expression with
/// co_await mustn't contain.
class Routine {
public:
    struct promise_type : MemberPromise {
        using MemberPromise::MemberPromise;

        Routine get_return_object() {
            return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }

        struct Pause {
            bool await_ready() const noexcept { return false; }
            void await_suspend(std::coroutine_handle<>) const noexcept {}
            void await_resume() const {
                const std::exception_ptr error = std::exchange(promise.innerError, nullptr);
                if (error) std::rethrow_exception(error);
            }
            promise_type& promise;
        };
        Pause await_transform(Wait next) {
            wait = std::move(next);
            return {*this};
        }
        Pause await_transform(Routine inner);
        template <class Awaited>
        requires requires(Awaited awaited) { awaited.AsWait(); }
        auto await_transform(Awaited awaited) {
            wait = awaited.AsWait();
            struct Result : Pause {
                auto await_resume() {
                    Pause::await_resume();
                    return awaited.GetResult();
                }
                Awaited awaited;
            };
            return Result{{*this}, std::move(awaited)};
        }

        Wait wait;
        std::unique_ptr<Routine> inner;
        std::exception_ptr error;
        std::exception_ptr innerError;
    };

    Routine(Routine&& other) noexcept
        : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();
    }

private:
    friend struct RunningRoutine;

    explicit Routine(std::coroutine_handle<promise_type> handle)
        : handle(handle) {}

    std::coroutine_handle<promise_type> handle;
};

inline Routine::promise_type::Pause Routine::promise_type::await_transform(Routine next) {
    inner = std::make_unique<Routine>(std::move(next));
    return {*this};
}

/// A started routine. Dropping the handle doesn't stop it.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<RunningRoutine> running)
        : running(std::move(running)) {}

    bool IsRunning() const;
    /// Ends the routine at once if it is waiting, or else at its next wait.
    void Stop();
    /// Lets another routine wait until this one has ended.
    Wait AsWait() const;
    void GetResult() const {}

private:
    std::shared_ptr<RunningRoutine> running;
};

/// All running routines. Each frame steps them.
namespace Routines {

RoutineHandle Start(Component* owner, Routine routine);
void StopAll(const Component* owner);
/// Resumes the routines whose wait ends at this point of the frame.
void Step(Wait::Point point);
void Clear();

} // namespace Routines
