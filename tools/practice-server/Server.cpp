/*
 * Serves HTTP, event streams and WebSockets on the loopback interface, and applies faults to
 * requests. Accept starts one Serve coroutine per connection. For each request, Serve takes a
 * fault if there is one, waits if it asks for that, gets the response from the routes or the
 * fault, logs it and sends it; a response with a connection goes to ServeWebSocket or
 * ServeEventStream instead. Run drives all this on the thread that calls it, so coroutines switch
 * only where they wait, and a handler that blocks holds up all clients.
 */
#include "Server.h"

#include "Connections.h"
#include "Faults.h"
#include "RequestLog.h"
#include "Routes.h"
#include "Streaming.h"
#include "Timers.h"

#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <fmt/chrono.h>

#include <array>
#include <chrono>
#include <csignal>
#include <optional>
#include <sstream>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;
using boost::system::error_code;

namespace {

constexpr auto wait = asio::as_tuple(asio::use_awaitable); // returns (error, result) instead of throwing

// Fractions of a millisecond are dropped, so 0.0005 seconds become 0.
asio::awaitable<void> Sleep(double seconds) {
    const auto time = std::chrono::milliseconds(static_cast<long>(seconds * 1000));
    asio::steady_timer timer(co_await asio::this_coro::executor, time);
    co_await timer.async_wait(wait);
}

Request ToRequest(const HttpMessage& message) {
    Request request;
    request.method = message.method_string();
    request.SetTarget(message.target());
    request.body = message.body();
    for (const auto& field : message) {
        // Handlers must look up headers in lower case. If a field is repeated, its last value
        // wins.
        std::string name(field.name_string());
        std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
        request.headers[name] = field.value();
    }
    return request;
}

asio::awaitable<void> Hang(beast::tcp_stream& stream) {
    char byte = 0;
    // Otherwise the two minutes that Serve has set for the request would end the read.
    stream.expires_never();
    co_await stream.async_read_some(asio::buffer(&byte, 1), wait); // ends when the client gives up
}

/// Returns a sign-in page like those that a hotel's network sends in place of the server's response.
std::string MakePage() {
    // Shifts bind tighter than comparisons, so the loop fills the page up to at least 4 MiB.
    std::string page = "<html><head><title>Welcome to our hotel</title></head><body>";
    while (page.size() < 4 << 20) page += "<p>Please sign in to use our network.</p>\n";
    return page + "</body></html>";
}

/// Cuts off the end of a response: half of the body, or all but the beginning of the headers.
void Truncate(std::string& text, std::size_t bodySize, Fault::Kind kind) {
    if (kind == Fault::Cut) {
        // From a body of 10 bytes, 6 are removed. The extra one matters when the body is empty:
        // the cut then takes the last byte of the headers, so the response is still incomplete.
        const std::size_t missing = bodySize / 2 + 1;
        text.resize(text.size() - missing);
    }
    if (kind == Fault::Behead) {
        constexpr std::string_view lineEnd = "\r\n";
        constexpr std::size_t lettersOfSecondLine = 7;
        // The status line stays whole, and the next line breaks off after 7 letters.
        text.resize(text.find(lineEnd) + lineEnd.size() + lettersOfSecondLine);
    }
}

/// Sends a response, or only a part of it. Returns whether the connection can be used again.
asio::awaitable<bool> Send(beast::tcp_stream& stream, const HttpMessage& message, Response response,
                           const std::optional<Fault>& fault) {
    const bool isTruncated = fault && (fault->kind == Fault::Cut || fault->kind == Fault::Behead);
    http::response<http::string_body> output;
    output.version(message.version());
    output.result(static_cast<unsigned>(response.status));
    output.set(http::field::content_type, response.type);
    // This replaces a field of the same name, so a response's own headers can override the content
    // type.
    for (const auto& [name, value] : response.headers) output.set(name, value);
    // A client that waits for the missing bytes learns that they won't come when the connection
    // closes, so a truncated response never keeps it open.
    output.keep_alive(message.keep_alive() && !isTruncated);
    output.body() = std::move(response.body);
    // Sets the Content-Length from the whole body, so it must follow the body and precede the cut.
    // That lets a client notice that bytes are missing.
    output.prepare_payload();
    std::string text = (std::ostringstream() << output).str();
    if (fault) Truncate(text, output.body().size(), fault->kind);
    const auto [error, size] = co_await asio::async_write(stream, asio::buffer(text), wait);
    co_return !error && output.keep_alive();
}

/// Applies faults that change a response after it was made.
void ApplyFault(Response& response, const Request& request, const Fault& fault) {
    if (fault.kind == Fault::Clock) {
        const auto now = std::time(nullptr) + static_cast<std::time_t>(fault.seconds);
        response.headers["Date"] = fmt::format("{:%a, %d %b %Y %H:%M:%S GMT}", fmt::gmtime(now));
    }
    // The clock fault above works with any status; those below leave errors as they are.
    if (response.status != 200) return;
    const bool hasJson = !response.connection && response.type == "application/json";
    if (fault.kind == Fault::Lean && hasJson) response.body = MakeLean(request, response.body);
    // The handler has run by now, so its changes remain although the client gets another body.
    if (fault.kind == Fault::Reply) response.body = fault.body;
}

// One instance serves all connections, and their coroutines keep a pointer to it, so it must live
// as long as they do.
struct Service {
    const Routes& routes;
    Faults& faults;
    RequestLog& requestLog;
    Connections& connections;

    Response GetResponse(const HttpMessage& message, const Request& request,
                         const std::optional<Fault>& fault) {
        // These three kinds return before the routes are called, so no handler runs.
        if (fault && fault->kind == Fault::Status) return {.status = fault->status, .body = fault->body};
        if (fault && fault->kind == Fault::Nonsense) return {.body = "<<< Now for something different >>>"};
        if (fault && fault->kind == Fault::Page) return {.body = MakePage(), .type = "text/html"};
        Response response = routes.Handle(request);
        const bool needsWebSocket = response.connection && response.connection->onMessage;
        if (needsWebSocket && !beast::websocket::is_upgrade(message)) {
            response = GameError(426, 426000, "This path speaks websocket").response;
        }
        if (fault) ApplyFault(response, request, *fault);
        return response;
    }

    asio::awaitable<void> WaitForRelease() const {
        // Only a release after this moment counts, not one that came before the request.
        const int before = faults.CountReleases();
        while (faults.CountReleases() == before) co_await Sleep(0.005);
    }

    // For the clock fault, the seconds shift the date and aren't a delay. Kinds other than that
    // and Hold sleep first, even Hang and Close.
    asio::awaitable<void> Delay(const Fault& fault) const {
        if (fault.kind == Fault::Hold) {
            co_await WaitForRelease();
        } else if (fault.kind != Fault::Clock) {
            co_await Sleep(fault.seconds);
        }
    }

    asio::awaitable<void> Serve(beast::tcp_stream stream) {
        // Kept across requests, since a read may already fetch bytes of the next one.
        beast::flat_buffer buffer;
        bool isKeptAlive = true;
        while (isKeptAlive) {
            // A parser handles a single message, so each round needs a new one.
            http::request_parser<http::string_body> parser;
            parser.header_limit(64 * 1024); // requests about a large guild list all its members
            parser.body_limit(4 << 20);
            // Renewed for each request. If the client stays silent for two minutes, the read fails
            // and the loop ends.
            stream.expires_after(std::chrono::minutes(2));
            const auto [error, size] = co_await http::async_read(stream, buffer, parser, wait);
            if (error) break;
            const HttpMessage message = parser.release();
            const Request request = ToRequest(message);

            const std::optional<Fault> fault = faults.Take(request.path);
            if (fault) co_await Delay(*fault);
            if (fault && (fault->kind == Fault::Hang || fault->kind == Fault::Close)) {
                constexpr int noResponse = 0;
                // Logged before the hang, so the entry is there while the client still waits.
                requestLog.Add(request, noResponse);
                if (fault->kind == Fault::Hang) co_await Hang(stream);
                break;
            }
            Response response = GetResponse(message, request, fault);
            // Logged before sending, so the entry exists by the time the client has its response.
            requestLog.Add(request, response.status);

            if (!response.connection) {
                isKeptAlive = co_await Send(stream, message, std::move(response), fault);
                continue;
            }
            response.connection->path = request.path;
            if (response.connection->onMessage) {
                // The socket leaves the stream here, so this path returns without the shutdown
                // below.
                co_await ServeWebSocket(stream.release_socket(), message, connections, response.connection);
                co_return;
            }
            co_await ServeEventStream(stream, connections, response.connection);
            break;
        }
        error_code ignored;
        stream.socket().shutdown(tcp::socket::shutdown_both, ignored);
    }
};

asio::awaitable<void> Accept(tcp::acceptor& acceptor, Service& service) {
    for (;;) {
        auto [error, socket] = co_await acceptor.async_accept(wait);
        if (error) { // too many open files, for instance
            // Without the pause, a lasting error would make this loop spin.
            co_await Sleep(0.1);
            continue;
        }
        error_code ignored;
        // Otherwise a small frame would wait until the one before is acknowledged.
        socket.set_option(tcp::no_delay(true), ignored);
        asio::co_spawn(acceptor.get_executor(), service.Serve(beast::tcp_stream(std::move(socket))),
                       asio::detached);
    }
}

} // namespace

// Members are destroyed in reverse order, so the timers and the acceptor go before the context
// that they use.
struct Server::Net {
    asio::io_context context{1};
    Timers timers{context};
    tcp::acceptor acceptor{context};
};

namespace {

void RunUntilAskedToEnd(asio::io_context& context, bool untilEof) {
    asio::signal_set signals(context, SIGTERM, SIGINT);
    signals.async_wait([&](error_code, int) { context.stop(); });

    asio::posix::stream_descriptor input(context);
    std::array<char, 64> ignored;
    // A std::function, as the lambda has to pass itself on to the next read. The end of the input
    // arrives as an error; whatever is read before it is discarded.
    const std::function<void(error_code, size_t)> onInput = [&](error_code error, size_t) {
        if (error) {
            context.stop();
        } else {
            input.async_read_some(asio::buffer(ignored), onInput);
        }
    };
    if (untilEof) {
        input.assign(::dup(STDIN_FILENO)); // a copy, as `input` closes its descriptor
        input.async_read_some(asio::buffer(ignored), onInput);
    }
    context.run();
}

} // namespace

Server::Server(unsigned short port)
    : net(std::make_unique<Net>()) {
    // Binds and listens at once, and throws if the port is taken. With port 0 the system picks a
    // free one, which Host then reports.
    net->acceptor = tcp::acceptor(net->context, tcp::endpoint(asio::ip::address_v4::loopback(), port));
}

// Defined here because unique_ptr needs the complete Net to delete it.
Server::~Server() = default;

std::string Server::Host() const {
    return fmt::format("127.0.0.1:{}", net->acceptor.local_endpoint().port());
}

// The reference is valid until Run ends, which destroys the timers. After that, neither this nor
// Host may be called.
Timers& Server::GetTimers() {
    return net->timers;
}

void Server::Run(const Routes& routes, Faults& faults, RequestLog& requestLog, Connections& connections,
                 bool untilEof) {
    Service service{routes, faults, requestLog, connections};
    asio::co_spawn(net->context, Accept(net->acceptor, service), asio::detached);
    RunUntilAskedToEnd(net->context, untilEof);
    net.reset(); // closes the connections while the objects that they use still exist
}
