#pragma once

#include <functional>
#include <memory>

namespace boost::asio {
class io_context;
}

/// Something that is still to come. Once nobody holds it any more it doesn't: whoever has timers among his
/// members takes them along when he goes.
using Timer = std::shared_ptr<void>;

/// Lets things happen later, on the server's one thread.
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
