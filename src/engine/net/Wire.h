#pragma once

#include <boost/asio/any_io_executor.hpp>
#include <boost/asio/awaitable.hpp>
#include <boost/asio/buffer.hpp>
#include <boost/beast/core/buffers_range.hpp>
#include <boost/beast/core/role.hpp>

#include <algorithm>
#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <utility>

struct Address;

/// The connection below a web socket, with or without TLS. The protocol library uses many types of buffers
/// and handlers. Wire converts them to one type each. Otherwise, the TLS code would be compiled again for
/// each type. Only for WebSocket.cpp.
class Wire {
public:
    explicit Wire(bool isTls);
    ~Wire();

    boost::asio::awaitable<void> Connect(const Address& target);
    /// Closes the connection at once, even while it is being opened. Operations under way are aborted.
    void Cut();

    // Boost.Beast requires these of a stream.

    using executor_type = boost::asio::any_io_executor;
    executor_type get_executor();

    template <class Buffers, class Handler>
    void async_read_some(const Buffers& buffers, Handler&& handler) {
        boost::asio::mutable_buffer first;
        for (const boost::asio::mutable_buffer buffer : boost::beast::buffers_range_ref(buffers)) {
            if (first.size() == 0) first = buffer;
        }
        Read(first, Erase<std::size_t>(std::forward<Handler>(handler)));
    }
    template <class Buffers, class Handler>
    void async_write_some(const Buffers& buffers, Handler&& handler) {
        constexpr std::size_t atOnce = 64 << 10;
        outgoing.resize(std::min(boost::asio::buffer_size(buffers), atOnce));
        boost::asio::buffer_copy(boost::asio::buffer(outgoing), buffers);
        Write(Erase<std::size_t>(std::forward<Handler>(handler)));
    }
    /// Called after both sides have sent a close frame, so TLS needn't be shut down separately.
    template <class Handler>
    friend void async_teardown(boost::beast::role_type role, Wire& wire, Handler&& handler) {
        wire.TearDown(role, Erase<>(std::forward<Handler>(handler)));
    }

    friend void beast_close_socket(Wire& wire) { wire.Cut(); }

private:
    template <class... Results>
    using Done = std::function<void(boost::system::error_code, Results...)>;

    /// Handlers are kept in a shared pointer, since std::function can only hold what can be copied.
    template <class... Results, class Handler>
    static Done<Results...> Erase(Handler&& handler) {
        return [kept = std::make_shared<std::decay_t<Handler>>(std::forward<Handler>(handler))](
                   boost::system::error_code error, Results... results) { (*kept)(error, results...); };
    }

    void Read(boost::asio::mutable_buffer buffer, Done<std::size_t> done);
    void Write(Done<std::size_t> done);
    void TearDown(boost::beast::role_type role, Done<> done);

    struct Streams;
    std::unique_ptr<Streams> streams;
    std::string outgoing; ///< The bytes that are being written. There is only one write at a time.
};
