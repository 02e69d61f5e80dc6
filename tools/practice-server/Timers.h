#pragma once

#include <functional>
#include <memory>

namespace boost::asio {
class io_context;
}

/// A pending action. It is cancelled once nothing refers to it, so destroying an object also cancels the
/// timers that are its members.
using Timer = std::shared_ptr<void>;

/// Runs actions later, on the server's only thread.
class Timers {
public:
    explicit Timers(boost::asio::io_context& loop)
        : loop(loop) {}

    [[nodiscard]] Timer After(double seconds, std::function<void()> action);
    [[nodiscard]] Timer Every(double seconds, std::function<void()> action);

private:
    Timer Start(double seconds, bool repeats, std::function<void()> action);

    boost::asio::io_context& loop;
};
