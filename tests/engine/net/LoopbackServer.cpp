/*
 * Runs a small server on a free loopback port, with one thread that accepts and one for each
 * connection. Http wraps a script for single requests into a loop that reads requests from a
 * connection until something throws. Exceptions are the normal way out: a failed read or write, or
 * a throw by the script, ends the connection. RunUntil is the other half of a test, as it runs the
 * main thread's posted calls while the server's threads work.
 */
#include "LoopbackServer.h"

#include "engine/core/MainThread.h"

#include <boost/asio/write.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http/read.hpp>
#include <fmt/format.h>

#include <unistd.h>

#include <chrono>

namespace asio = boost::asio;
namespace http = boost::beast::http;
using asio::ip::tcp;

// Port 0 lets the system choose a free one. The accepting thread uses the other members at once,
// so it has to stay the last one declared.
LoopbackServer::LoopbackServer(Script script)
    : script(std::move(script))
    , acceptor(context, tcp::endpoint(asio::ip::address_v4::loopback(), 0))
    , accepting([this] { Accept(); }) {}

LoopbackServer::~LoopbackServer() {
    {
        // Accept takes the same lock. A connection is therefore either in the list and shut down
        // here, or Accept sees isEnding and drops it.
        const std::lock_guard lock(mutex);
        isEnding = true;
        ::shutdown(acceptor.native_handle(), SHUT_RDWR); // wakes a blocked accept
        for (const int handle : handles) ::shutdown(handle, SHUT_RDWR);
    }
    // Only after this join can the list of connections no longer grow. The handles are closed
    // last, because connection threads still use them as they finish.
    accepting.join();
    for (std::thread& connection : connections) connection.join();
    for (const int handle : handles) ::close(handle);
}

void LoopbackServer::Accept() {
    while (true) {
        boost::system::error_code error;
        // Waits without the lock, which the destructor needs in order to wake it.
        Socket accepted = acceptor.accept(error);
        const std::lock_guard lock(mutex);
        if (error || isEnding) return;
        // A shutdown acts on the connection, not on one descriptor, so using the duplicate also
        // wakes a script that is blocked on its own socket.
        const int handle = handles.emplace_back(::dup(accepted.native_handle()));
        connections.emplace_back([this, handle, socket = std::move(accepted)]() mutable {
            try {
                script(socket);
            } catch (const std::exception&) {
                // The client has disconnected, or the server is being destroyed.
            }
            ::shutdown(handle, SHUT_RDWR);
        });
    }
}

std::string LoopbackServer::Url(const std::string& path, const std::string& start) const {
    return fmt::format("{}:{}{}", start, acceptor.local_endpoint().port(), path);
}

// The name is matched regardless of case, and a missing header gives an empty text.
std::string HttpExchange::Header(std::string_view name) const {
    return std::string(request[boost::beast::string_view(name.data(), name.size())]);
}

void HttpExchange::Answer(int status, std::string_view body, std::string_view headers) {
    // The odd reason lets tests tell the client's own wording from the server's. With
    // Content-Length the client knows where the answer ends and can reuse the connection.
    Write(fmt::format("HTTP/1.1 {} Whatever\r\n{}Content-Length: {}\r\n\r\n{}", status, headers, body.size(),
                      body));
}

void HttpExchange::Write(std::string_view bytes) {
    asio::write(socket, asio::buffer(bytes.data(), bytes.size()));
}

void HttpExchange::WaitForEnd() {
    char unread[256];
    while (true) socket.read_some(asio::buffer(unread));
}

LoopbackServer::Script Http(std::function<void(HttpExchange&)> script) {
    return [script = std::move(script)](LoopbackServer::Socket& socket) {
        // Lives outside the loop, because a read may already fetch bytes of the next request.
        boost::beast::flat_buffer buffer;
        while (true) {
            HttpExchange exchange{socket, {}};
            http::request_parser<http::string_body> parser;
            // Lifts Beast's default limit for request bodies.
            parser.body_limit(boost::none);
            http::read(socket, buffer, parser);
            exchange.request = parser.release();
            script(exchange);
        }
    };
}

bool RunUntil(const std::function<bool()>& condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        // The wait is short because a condition may depend on a counter that a server thread
        // changes without posting anything.
        MainThread::WaitForPost(0.01);
        MainThread::RunPosted();
    }
    return true;
}
