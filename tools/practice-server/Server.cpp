#include "Server.h"

#include "Faults.h"
#include "Journal.h"
#include "Lines.h"
#include "Routes.h"

#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <fmt/core.h>

#include <array>
#include <chrono>
#include <csignal>
#include <deque>
#include <optional>
#include <sstream>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;
using boost::system::error_code;
using Message = http::request<http::string_body>;
using WebSocket = beast::websocket::stream<beast::tcp_stream>;

namespace {

constexpr auto wait = asio::as_tuple(asio::use_awaitable); // for (error, result), nothing thrown
constexpr size_t bodyLimit = 4 << 20;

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

/// What a line still has to say. Texts leave one by one, in order.
class Outbox {
public:
    explicit Outbox(const asio::any_io_executor& executor)
        : wake(executor) {}

    void Push(std::string text) {
        texts.push_back(std::move(text));
        wake.cancel();
    }
    void Close() {
        closed = true;
        wake.cancel();
    }

    /// None after Close; empty when nothing came for a while.
    asio::awaitable<std::optional<std::string>> Next() {
        if (texts.empty() && !closed) {
            wake.expires_after(std::chrono::seconds(15));
            co_await wake.async_wait(wait);
        }
        if (closed) co_return std::nullopt;
        if (texts.empty()) co_return "";
        std::string text = std::move(texts.front());
        texts.pop_front();
        co_return text;
    }

private:
    asio::steady_timer wake;
    std::deque<std::string> texts;
    bool closed = false;
};

/// Keeps a line listed, and ready to speak, for as long as it is open.
class Opened {
public:
    Opened(Lines& lines, std::shared_ptr<Line> line, std::shared_ptr<Outbox> outbox)
        : lines(lines)
        , line(std::move(line)) {
        this->line->say = [outbox](std::string text) { outbox->Push(std::move(text)); };
        this->line->close = [outbox] { outbox->Close(); };
        lines.Add(this->line);
    }
    ~Opened() { lines.Remove(line); }
    Opened(const Opened&) = delete;

private:
    Lines& lines;
    std::shared_ptr<Line> line;
};

asio::awaitable<void> Stream(beast::tcp_stream& stream, Lines& lines, std::shared_ptr<Line> line) {
    const auto outbox = std::make_shared<Outbox>(stream.get_executor());
    const Opened opened(lines, line, outbox);
    outbox->Push("HTTP/1.1 200 OK\r\nContent-Type: text/event-stream\r\nCache-Control: no-store\r\n"
                 "Connection: close\r\n\r\n: welcome\n\n");
    for (;;) {
        std::optional<std::string> text = co_await outbox->Next();
        if (!text) co_return;
        if (text->empty()) *text = ": still here\n\n"; // finds out whether the client is, too
        stream.expires_after(std::chrono::seconds(30));
        const auto [error, size] = co_await asio::async_write(stream, asio::buffer(*text), wait);
        if (error) co_return;
    }
}

/// Says what the outbox holds; closes the websocket, and with it the listening, when the outbox is closed.
asio::awaitable<void> Speak(std::shared_ptr<WebSocket> socket, std::shared_ptr<Outbox> outbox) {
    for (;;) {
        const std::optional<std::string> text = co_await outbox->Next();
        if (!text) break;
        if (text->empty()) continue;
        const auto [error, size] = co_await socket->async_write(asio::buffer(*text), wait);
        if (error) break;
    }
    const beast::websocket::close_reason reason(beast::websocket::close_code::normal);
    co_await socket->async_close(reason, wait);
}

asio::awaitable<void> Talk(beast::tcp_stream stream, const Message& message, Lines& lines,
                           std::shared_ptr<Line> line) {
    const auto socket = std::make_shared<WebSocket>(std::move(stream));
    beast::get_lowest_layer(*socket).expires_never(); // the websocket minds its own time
    socket->set_option(beast::websocket::stream_base::timeout::suggested(beast::role_type::server));
    socket->read_message_max(bodyLimit);
    const auto [refused] = co_await socket->async_accept(message, wait);
    if (refused) co_return;

    const auto outbox = std::make_shared<Outbox>(socket->get_executor());
    const Opened opened(lines, line, outbox);
    asio::co_spawn(socket->get_executor(), Speak(socket, outbox), asio::detached);
    for (;;) {
        beast::flat_buffer buffer;
        const auto [error, size] = co_await socket->async_read(buffer, wait);
        if (error) break;
        try {
            std::string reply = line->hear(beast::buffers_to_string(buffer.data()));
            if (!reply.empty()) outbox->Push(std::move(reply));
        } catch (const std::exception&) { // a message that nobody understands has no answer
        }
    }
    outbox->Close();
}

asio::awaitable<void> Hang(beast::tcp_stream& stream) {
    char byte = 0;
    stream.expires_never();
    co_await stream.async_read_some(asio::buffer(&byte, 1), wait); // ends when the client gives up
}

/// Sends an answer, or only its first half; tells whether the connection can go on.
asio::awaitable<bool> Send(beast::tcp_stream& stream, const Message& message, Answer answer, bool cut) {
    http::response<http::string_body> response;
    response.version(message.version());
    response.result(static_cast<unsigned>(answer.status));
    response.set(http::field::content_type, answer.type);
    for (const auto& [name, value] : answer.headers) response.set(name, value);
    response.keep_alive(message.keep_alive() && !cut);
    response.body() = std::move(answer.body);
    response.prepare_payload();
    if (cut) {
        const std::string text = (std::ostringstream() << response).str();
        co_await asio::async_write(
            stream, asio::buffer(text.data(), text.size() - response.body().size() / 2 - 1), wait);
        co_return false;
    }
    const auto [error, size] = co_await http::async_write(stream, response, wait);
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
        Answer answer = routes.Ask(request);
        if (answer.line && answer.line->hear && !beast::websocket::is_upgrade(message)) {
            return GameError(426, 426000, "This path speaks websocket").answer;
        }
        return answer;
    }

    asio::awaitable<void> Serve(beast::tcp_stream stream) {
        beast::flat_buffer buffer;
        for (bool goesOn = true; goesOn;) {
            http::request_parser<http::string_body> parser;
            parser.body_limit(bodyLimit);
            stream.expires_after(std::chrono::minutes(2));
            const auto [error, size] = co_await http::async_read(stream, buffer, parser, wait);
            if (error) break;
            const Message message = parser.release();
            const Request request = Read(message);

            const std::optional<Fault> fault = faults.Take(request.path);
            if (fault && fault->kind == Fault::Delay) co_await Sleep(fault->seconds);
            if (fault && (fault->kind == Fault::Hang || fault->kind == Fault::Close)) {
                journal.Add(request, 0);
                if (fault->kind == Fault::Hang) co_await Hang(stream);
                break;
            }
            Answer answer = Reply(message, request, fault);
            journal.Add(request, answer.status);

            if (!answer.line) {
                const bool cut = fault && fault->kind == Fault::Cut;
                goesOn = co_await Send(stream, message, std::move(answer), cut);
                continue;
            }
            answer.line->path = request.path;
            if (answer.line->hear) {
                co_await Talk(std::move(stream), message, lines, answer.line);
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
        asio::co_spawn(acceptor.get_executor(), service.Serve(beast::tcp_stream(std::move(socket))),
                       asio::detached);
    }
}

} // namespace

struct Server::Net {
    asio::io_context context{1};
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

void Server::Run(const Routes& routes, Faults& faults, Journal& journal, Lines& lines, bool untilEof) {
    Service service{routes, faults, journal, lines};
    asio::co_spawn(net->context, Accept(net->acceptor, service), asio::detached);
    RunUntilAskedToEnd(net->context, untilEof);
    net.reset(); // the connections end while what they use is still there
}
