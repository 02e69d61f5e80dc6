#include "Server.h"

#include "Faults.h"
#include "Journal.h"
#include "Lines.h"
#include "Routes.h"
#include "Talk.h"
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

constexpr auto wait = asio::as_tuple(asio::use_awaitable); // for (error, result), nothing thrown

asio::awaitable<void> Sleep(double seconds) {
    const auto time = std::chrono::milliseconds(static_cast<long>(seconds * 1000));
    asio::steady_timer timer(co_await asio::this_coro::executor, time);
    co_await timer.async_wait(wait);
}

Request Read(const Message& message) {
    Request request;
    request.method = message.method_string();
    request.SetTarget(message.target());
    request.body = message.body();
    for (const auto& field : message) {
        std::string name(field.name_string());
        std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
        request.headers[name] = field.value();
    }
    return request;
}

asio::awaitable<void> Hang(beast::tcp_stream& stream) {
    char byte = 0;
    stream.expires_never();
    co_await stream.async_read_some(asio::buffer(&byte, 1), wait); // ends when the client gives up
}

/// What a hotel's network answers in place of the server.
std::string MakePage() {
    std::string page = "<html><head><title>Welcome to our hotel</title></head><body>";
    while (page.size() < 4 << 20) page += "<p>Please sign in to use our network.</p>\n";
    return page + "</body></html>";
}

/// Sends an answer, or only a part of it; tells whether the connection can go on.
asio::awaitable<bool> Send(beast::tcp_stream& stream, const Message& message, Answer answer,
                           const std::optional<Fault>& fault) {
    const bool isCut = fault && fault->kind == Fault::Cut, isBeheaded = fault && fault->kind == Fault::Behead;
    http::response<http::string_body> response;
    response.version(message.version());
    response.result(static_cast<unsigned>(answer.status));
    response.set(http::field::content_type, answer.type);
    for (const auto& [name, value] : answer.headers) response.set(name, value);
    response.keep_alive(message.keep_alive() && !isCut && !isBeheaded);
    response.body() = std::move(answer.body);
    response.prepare_payload();
    std::string text = (std::ostringstream() << response).str();
    if (isCut) text.resize(text.size() - response.body().size() / 2 - 1);
    if (isBeheaded) text.resize(text.find("\r\n") + 9);
    const auto [error, size] = co_await asio::async_write(stream, asio::buffer(text), wait);
    co_return !error && response.keep_alive();
}

struct Service {
    const Routes& routes;
    Faults& faults;
    Journal& journal;
    Lines& lines;

    Answer Reply(const Message& message, const Request& request, const std::optional<Fault>& fault) {
        if (fault && fault->kind == Fault::Status) return {.status = fault->status, .body = fault->body};
        if (fault && fault->kind == Fault::Nonsense) return {.body = "<<< Now for something different >>>"};
        if (fault && fault->kind == Fault::Page) return {.body = MakePage(), .type = "text/html"};
        Answer answer = routes.Ask(request);
        if (answer.line && answer.line->hear && !beast::websocket::is_upgrade(message)) {
            return GameError(426, 426000, "This path speaks websocket").answer;
        }
        return answer;
    }

    asio::awaitable<void> WaitForRelease() const {
        for (const int before = faults.CountReleases(); faults.CountReleases() == before;)
            co_await Sleep(0.005);
    }

    asio::awaitable<void> Serve(beast::tcp_stream stream) {
        beast::flat_buffer buffer;
        for (bool goesOn = true; goesOn;) {
            http::request_parser<http::string_body> parser;
            parser.header_limit(64 * 1024); // a question about a large guild names all its members
            parser.body_limit(4 << 20);
            stream.expires_after(std::chrono::minutes(2));
            const auto [error, size] = co_await http::async_read(stream, buffer, parser, wait);
            if (error) break;
            const Message message = parser.release();
            const Request request = Read(message);

            const std::optional<Fault> fault = faults.Take(request.path);
            if (fault && fault->kind == Fault::Hold)
                co_await WaitForRelease();
            else if (fault && fault->kind != Fault::Clock)
                co_await Sleep(fault->seconds);
            if (fault && (fault->kind == Fault::Hang || fault->kind == Fault::Close)) {
                journal.Add(request, 0);
                if (fault->kind == Fault::Hang) co_await Hang(stream);
                break;
            }
            Answer answer = Reply(message, request, fault);
            if (fault && fault->kind == Fault::Clock) {
                const auto now = std::time(nullptr) + static_cast<std::time_t>(fault->seconds);
                answer.headers["Date"] = fmt::format("{:%a, %d %b %Y %H:%M:%S GMT}", fmt::gmtime(now));
            }
            const bool hasJson = !answer.line && answer.type == "application/json";
            if (fault && fault->kind == Fault::Lean && answer.status == 200 && hasJson)
                answer.body = MakeLean(request, answer.body);
            if (fault && fault->kind == Fault::Reply && answer.status == 200) answer.body = fault->body;
            journal.Add(request, answer.status);

            if (!answer.line) {
                goesOn = co_await Send(stream, message, std::move(answer), fault);
                continue;
            }
            answer.line->path = request.path;
            if (answer.line->hear) {
                co_await Talk(stream.release_socket(), message, lines, answer.line);
                co_return;
            }
            co_await Stream(stream, lines, answer.line);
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
            co_await Sleep(0.1);
            continue;
        }
        error_code ignored;
        socket.set_option(tcp::no_delay(true), ignored); // or a small frame waits for the last one's receipt
        asio::co_spawn(acceptor.get_executor(), service.Serve(beast::tcp_stream(std::move(socket))),
                       asio::detached);
    }
}

} // namespace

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
    std::function<void(error_code, size_t)> read = [&](error_code error, size_t) {
        if (error) return context.stop();
        input.async_read_some(asio::buffer(ignored), read);
    };
    if (untilEof) {
        input.assign(::dup(STDIN_FILENO));
        read({}, 0);
    }
    context.run();
}

} // namespace

Server::Server(unsigned short port)
    : net(std::make_unique<Net>()) {
    net->acceptor = tcp::acceptor(net->context, tcp::endpoint(asio::ip::address_v4::loopback(), port));
}

Server::~Server() = default;

std::string Server::Host() const {
    return fmt::format("127.0.0.1:{}", net->acceptor.local_endpoint().port());
}

Timers& Server::GetTimers() {
    return net->timers;
}

void Server::Run(const Routes& routes, Faults& faults, Journal& journal, Lines& lines, bool untilEof) {
    Service service{routes, faults, journal, lines};
    asio::co_spawn(net->context, Accept(net->acceptor, service), asio::detached);
    RunUntilAskedToEnd(net->context, untilEof);
    net.reset(); // the connections end while what they use is still there
}
