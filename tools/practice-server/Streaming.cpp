#include "Streaming.h"

#include "Connections.h"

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

constexpr auto wait = asio::as_tuple(asio::use_awaitable); // returns (error, result) instead of throwing

struct OutgoingMessage {
    std::string text;
    bool isBinary = false;
};

/// The messages that are waiting to be sent on a connection.
class Outbox {
public:
    explicit Outbox(const asio::any_io_executor& executor)
        : wake(executor) {}

    void Push(OutgoingMessage message) {
        messages.push_back(std::move(message));
        wake.cancel();
    }
    void Close() {
        closed = true;
        wake.cancel();
    }

    /// Waits for the next message. Returns nullopt after Close, once all messages were taken, and an empty
    /// message if none came for a while.
    asio::awaitable<std::optional<OutgoingMessage>> Next() {
        if (messages.empty() && !closed) {
            wake.expires_after(std::chrono::seconds(15));
            co_await wake.async_wait(wait);
        }
        if (messages.empty() && closed) co_return std::nullopt;
        if (messages.empty()) co_return OutgoingMessage();
        OutgoingMessage next = std::move(messages.front());
        messages.pop_front();
        co_return next;
    }

private:
    asio::steady_timer wake;
    std::deque<OutgoingMessage> messages;
    bool closed = false;
};

/// Lists a connection, and lets it send, for as long as this object exists.
class ListedConnection {
public:
    ListedConnection(Connections& connections, std::shared_ptr<Connection> connection,
                     std::shared_ptr<Outbox> outbox)
        : connections(connections)
        , connection(std::move(connection)) {
        // The connection owns the functions, so a plain pointer to it is valid for as long as they exist.
        const Connection* const owner = this->connection.get();
        this->connection->sendText = [outbox, owner](std::string text) {
            if (!owner->isSilent) outbox->Push({.text = std::move(text)});
        };
        this->connection->sendBytes = [outbox, owner](std::string bytes) {
            if (!owner->isSilent) outbox->Push({.text = std::move(bytes), .isBinary = true});
        };
        this->connection->close = [outbox] { outbox->Close(); };
        connections.Add(this->connection);
    }
    ~ListedConnection() { connections.Remove(connection); }
    ListedConnection(const ListedConnection&) = delete;

private:
    Connections& connections;
    std::shared_ptr<Connection> connection;
};

/// Sends messages until the outbox is closed and empty. Then closes the websocket, which also ends
/// the loop that receives.
asio::awaitable<void> SendQueued(std::shared_ptr<WebSocket> socket, std::shared_ptr<Outbox> outbox) {
    for (;;) {
        const std::optional<OutgoingMessage> next = co_await outbox->Next();
        if (!next) break;
        if (next->text.empty()) continue; // the socket itself notices if the client has gone
        socket->binary(next->isBinary);
        const auto [error, size] = co_await socket->async_write(asio::buffer(next->text), wait);
        if (error) break;
    }
    const beast::websocket::close_reason reason(beast::websocket::close_code::normal);
    co_await socket->async_close(reason, wait);
}

} // namespace

asio::awaitable<void> ServeEventStream(beast::tcp_stream& stream, Connections& connections,
                                       std::shared_ptr<Connection> connection) {
    const auto outbox = std::make_shared<Outbox>(stream.get_executor());
    const ListedConnection listed(connections, connection, outbox);
    OutgoingMessage header;
    header.text = "HTTP/1.1 200 OK\r\nContent-Type: text/event-stream\r\nCache-Control: no-store\r\n"
                  "Connection: close\r\n\r\n: welcome\n\n";
    outbox->Push(std::move(header));
    for (;;) {
        std::optional<OutgoingMessage> next = co_await outbox->Next();
        if (!next) co_return;
        if (next->text.empty()) next->text = ": still here\n\n"; // to notice if the client has gone
        stream.expires_after(std::chrono::seconds(30));
        const auto [error, size] = co_await asio::async_write(stream, asio::buffer(next->text), wait);
        if (error) co_return;
    }
}

asio::awaitable<void> ServeWebSocket(asio::ip::tcp::socket tcpSocket, const HttpMessage& message,
                                     Connections& connections, std::shared_ptr<Connection> connection) {
    const auto socket = std::make_shared<WebSocket>(std::move(tcpSocket));
    socket->set_option(beast::websocket::stream_base::timeout::suggested(beast::role_type::server));
    socket->read_message_max(4 << 20);
    const auto [refused] = co_await socket->async_accept(message, wait);
    if (refused) co_return;

    const auto outbox = std::make_shared<Outbox>(socket->get_executor());
    const ListedConnection listed(connections, connection, outbox);
    asio::co_spawn(socket->get_executor(), SendQueued(socket, outbox), asio::detached);
    for (;;) {
        beast::flat_buffer buffer;
        const auto [error, size] = co_await socket->async_read(buffer, wait);
        if (error) break;
        if (connection->isSilent) continue;
        try {
            OutgoingMessage reply;
            reply.text = connection->onMessage(beast::buffers_to_string(buffer.data()));
            if (!reply.text.empty()) outbox->Push(std::move(reply));
        } catch (const std::exception&) { // invalid messages get no reply
        }
    }
    outbox->Close();
}
