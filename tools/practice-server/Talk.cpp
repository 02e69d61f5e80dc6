/*
 * Carries a line over an open connection, as an event stream or a websocket. What the line says
 * goes into an outbox that a single coroutine empties, so writes keep their order and don't
 * overlap. For an event stream that coroutine is Stream itself; for a websocket, Talk listens
 * while Speak writes, and both share the socket and the outbox. Closing the outbox ends the
 * writing once everything in it is said.
 */
#include "Talk.h"

#include "Lines.h"

#include <boost/asio.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/websocket.hpp>

#include <chrono>
#include <deque>
#include <optional>

namespace asio = boost::asio;
namespace beast = boost::beast;
using WebSocket = beast::websocket::stream<asio::ip::tcp::socket, false>; // without compression

namespace {

constexpr auto wait = asio::as_tuple(asio::use_awaitable); // for (error, result), nothing thrown

struct Saying {
    std::string text;
    bool isBinary = false;
};

/// What a line still has to say, one by one and in order.
class Outbox {
public:
    explicit Outbox(const asio::any_io_executor& executor)
        : wake(executor) {}

    void Push(std::string text, bool isBinary = false) {
        sayings.push_back({std::move(text), isBinary});
        // Ends the wait in Next early. If nothing waits, this has no effect, and Next finds the
        // saying before it would wait.
        wake.cancel();
    }
    void Close() {
        closed = true;
        wake.cancel();
    }

    /// None after Close, once all is said; empty when nothing came for a while.
    asio::awaitable<std::optional<Saying>> Next() {
        if (sayings.empty() && !closed) {
            wake.expires_after(std::chrono::seconds(15));
            co_await wake.async_wait(wait);
        }
        // After Push("a") and Close(), Next gives "a" and then none. While the outbox is open, 15
        // quiet seconds give an empty saying instead.
        if (sayings.empty()) co_return closed ? std::nullopt : std::optional<Saying>(Saying());
        Saying next = std::move(sayings.front());
        sayings.pop_front();
        co_return next;
    }

private:
    asio::steady_timer wake;
    std::deque<Saying> sayings;
    bool closed = false;
};

/// Keeps a line listed, and ready to speak, for as long as it is open.
class Opened {
public:
    Opened(Lines& lines, std::shared_ptr<Line> line, std::shared_ptr<Outbox> outbox)
        : lines(lines)
        , line(std::move(line)) {
        // The functions below belong to the line, so they refer to its flag only; a shared pointer
        // to the line would make it keep itself alive. They read the flag at each call, so a
        // change counts at once.
        const bool& isSilent = this->line->isSilent;
        this->line->say = [outbox, &isSilent](std::string text) {
            if (!isSilent) outbox->Push(std::move(text));
        };
        this->line->sayBytes = [outbox, &isSilent](std::string bytes) {
            if (!isSilent) outbox->Push(std::move(bytes), true);
        };
        this->line->close = [outbox] { outbox->Close(); };
        // Comes last, so that a listed line can already speak and be closed.
        lines.Add(this->line);
    }
    ~Opened() { lines.Remove(line); }
    Opened(const Opened&) = delete;

private:
    Lines& lines;
    std::shared_ptr<Line> line;
};

/// Says what the outbox holds; closes the websocket, and with it the listening, when the outbox is closed.
asio::awaitable<void> Speak(std::shared_ptr<WebSocket> socket, std::shared_ptr<Outbox> outbox) {
    for (;;) {
        const std::optional<Saying> next = co_await outbox->Next();
        if (!next) break;
        if (next->text.empty()) continue;
        socket->binary(next->isBinary);
        const auto [error, size] = co_await socket->async_write(asio::buffer(next->text), wait);
        if (error) break;
    }
    const beast::websocket::close_reason reason(beast::websocket::close_code::normal);
    // Also ends the read that Talk waits in, and so its loop. An error, such as when the client
    // has already gone, is dropped.
    co_await socket->async_close(reason, wait);
}

} // namespace

asio::awaitable<void> Stream(beast::tcp_stream& stream, Lines& lines, std::shared_ptr<Line> line) {
    const auto outbox = std::make_shared<Outbox>(stream.get_executor());
    const Opened opened(lines, line, outbox);
    // Gives no length, so the body lasts until the connection closes.
    outbox->Push("HTTP/1.1 200 OK\r\nContent-Type: text/event-stream\r\nCache-Control: no-store\r\n"
                 "Connection: close\r\n\r\n: welcome\n\n");
    for (;;) {
        std::optional<Saying> next = co_await outbox->Next();
        if (!next) co_return;
        if (next->text.empty()) next->text = ": still here\n\n"; // finds out whether the client is, too
        // Counts from this call, so each write gets its own 30 seconds. A deadline set just once
        // would cut off a long stream.
        stream.expires_after(std::chrono::seconds(30));
        const auto [error, size] = co_await asio::async_write(stream, asio::buffer(next->text), wait);
        if (error) co_return;
    }
}

asio::awaitable<void> Talk(asio::ip::tcp::socket connection, const Message& message, Lines& lines,
                           std::shared_ptr<Line> line) {
    const auto socket = std::make_shared<WebSocket>(std::move(connection));
    socket->set_option(beast::websocket::stream_base::timeout::suggested(beast::role_type::server));
    socket->read_message_max(4 << 20);
    const auto [refused] = co_await socket->async_accept(message, wait);
    if (refused) co_return;

    const auto outbox = std::make_shared<Outbox>(socket->get_executor());
    const Opened opened(lines, line, outbox);
    // Speak can outlast this coroutine, so it shares ownership of the socket and the outbox.
    asio::co_spawn(socket->get_executor(), Speak(socket, outbox), asio::detached);
    for (;;) {
        // Each message needs a new buffer, since async_read appends to what is there.
        beast::flat_buffer buffer;
        const auto [error, size] = co_await socket->async_read(buffer, wait);
        if (error) break;
        if (line->isSilent) continue;
        try {
            std::string reply = line->hear(beast::buffers_to_string(buffer.data()));
            if (!reply.empty()) outbox->Push(std::move(reply));
        } catch (const std::exception&) { // a message that nobody understands has no answer
        }
    }
    // Wakes Speak, which would otherwise go on waiting for sayings and keep the socket.
    outbox->Close();
}
