#include "Timers.h"

#include <boost/asio.hpp>
#include <fmt/core.h>

#include <chrono>

namespace asio = boost::asio;

namespace {

using Action = std::function<void()>;

/// Runs an action when it is due. Between its runs it only holds a weak pointer, so that it notices when the
/// Timer is destroyed.
asio::awaitable<void> Tick(std::weak_ptr<Action> awaited, std::chrono::milliseconds time, bool repeats) {
    asio::steady_timer timer(co_await asio::this_coro::executor, time);
    for (;; timer.expires_at(timer.expiry() + time)) {
        co_await timer.async_wait(asio::use_awaitable);
        const auto action = awaited.lock();
        if (!action) co_return;
        try {
            (*action)();
        } catch (const std::exception& error) { // an error in one battle mustn't end the others
            fmt::print(stderr, "A timer failed: {}\n", error.what());
        }
        if (!repeats) co_return;
    }
}

} // namespace

Timer Timers::Start(double seconds, bool repeats, Action action) {
    const auto held = std::make_shared<Action>(std::move(action));
    const std::chrono::milliseconds time(static_cast<long>(seconds * 1000));
    asio::co_spawn(loop, Tick(held, time, repeats), asio::detached);
    return held;
}

Timer Timers::After(double seconds, Action action) {
    constexpr bool repeats = false;
    return Start(seconds, repeats, std::move(action));
}

Timer Timers::Every(double seconds, Action action) {
    constexpr bool repeats = true;
    return Start(seconds, repeats, std::move(action));
}
