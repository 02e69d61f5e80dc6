#include "engine/net/WebSocket.h"

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/net/Address.h"
#include "engine/net/HttpStatus.h"
#include "engine/net/SocketThread.h"
#include "engine/net/WebRequest.h"
#include "engine/net/Wire.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <deque>
#include <mutex>
#include <optional>
#include <utility>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = boost::beast::websocket;
using asio::use_awaitable;

namespace {

constexpr int brokenCode = 1006;
constexpr std::chrono::seconds closeTimeout(5);
/// If no data arrives for half of this time, a ping is sent. If nothing arrives in the other half either, the
/// connection is closed as broken.
constexpr std::chrono::seconds idleTimeout(30);
constexpr std::string_view pingText = "ping"; // distinguishes our pings from those of the library
constexpr std::size_t maxReasonSize = 123;

/// Shortens a text without cutting a character in half.
std::string Shorten(std::string text, std::size_t length) {
    if (text.size() <= length) return text;
    while (length > 0 && (text[length] & 0xC0) == 0x80) --length;
    text.resize(length);
    return text;
}

} // namespace

/// The part of a socket that runs on the shared thread. It passes everything on to the listener.
class WebSocket::Connection : public SocketThread::Session, public std::enable_shared_from_this<Connection> {
public:
    static std::shared_ptr<Connection> New(const WebSocket& socket, bool isTls) {
        // The destructor has to run on the shared thread, even if another thread drops the last reference.
        const auto deleteOnThread = [](Connection* connection) {
            asio::post(SocketThread::Context(), [connection] { delete connection; });
        };
        return {new Connection(socket, isTls), deleteOnThread};
    }

    // These functions may be called from any thread.

    void Open(std::optional<Address> target, WebHeaders headers, double timeout) {
        Post([=](Connection& connection) {
            const bool isKnown = target && (target->scheme == "ws" || target->scheme == "wss");
            if (!isKnown) return connection.End(brokenCode, "Unsupported address");
            connection.LimitTime(std::chrono::duration<double>(timeout));
            connection.Spawn(connection.Run(*target, headers));
        });
    }

    void Send(std::string bytes, bool isText, Completion completion) {
        // Hold the lock while posting, too, so that completions and messages stay in the same order.
        const std::lock_guard lock(completionsMutex);
        completions.push_back(std::move(completion));
        Post([item = Item{.bytes = std::move(bytes), .isText = isText}](Connection& connection) mutable {
            if (connection.isOpen) {
                connection.Write(std::move(item));
            } else {
                connection.PostCompletion(false); // it wasn't sent
            }
        });
    }

    void Ping() {
        Post([](Connection& connection) {
            if (!connection.isOpen || connection.isPinging) return;
            connection.isPinging = true;
            connection.stream.async_ping(
                {pingText.data(), pingText.size()},
                [self = connection.shared_from_this()](beast::error_code) { self->isPinging = false; });
        });
    }

    void Close(int code, std::string reason) {
        Post([code, reason = Shorten(std::move(reason), maxReasonSize)](Connection& connection) {
            if (!connection.isOpen) return connection.End(code, reason);
            connection.LimitTime(closeTimeout);
            connection.Write({.bytes = reason, .closeCode = code});
        });
    }

    /// Called when the socket is destroyed. From now on, the listener isn't called, and all sends that aren't
    /// completed yet fail within this call.
    void Forget() {
        {
            const std::lock_guard lock(listenerMutex);
            listener = nullptr;
        }
        std::deque<Completion> left;
        {
            const std::lock_guard lock(completionsMutex);
            left.swap(completions);
        }
        for (const Completion& completion : left) {
            if (completion) completion(false);
        }
        Post([](Connection& connection) { connection.Abort(); });
    }

    bool IsOpen() const { return isOpen; }

private:
    /// A message, or a request to close the connection after all earlier messages.
    struct Item {
        std::string bytes;
        bool isText = false;
        int closeCode = 0;
    };

    Connection(const WebSocket& socket, bool isTls)
        : listener(&socket.listener)
        , thread(socket.thread)
        , stream(isTls)
        , timer(SocketThread::Context()) {
        stream.auto_fragment(true);
        stream.write_buffer_bytes(std::max<std::size_t>(socket.fragmentSize, 8));
        stream.read_message_max(socket.messageLimit);
        stream.set_option(websocket::stream_base::timeout{websocket::stream_base::none(), idleTimeout, true});
    }

    template <class F>
    void Post(F action) {
        asio::post(SocketThread::Context(),
                   [self = shared_from_this(), action = std::move(action)]() mutable { action(*self); });
    }

    // The functions below are only called on the shared thread, except for CallListener and CompleteOldest.

    void Spawn(asio::awaitable<void> work) {
        asio::co_spawn(SocketThread::Context(), std::move(work),
                       [self = shared_from_this()](std::exception_ptr error) { self->Fail(error); });
    }

    asio::awaitable<void> Run(Address target, WebHeaders headers) {
        co_await stream.next_layer().Connect(target);
        co_await Handshake(target, headers);
        if (isEnded) co_return;

        timer.cancel(); // it has limited the time for connecting
        isOpen = true;
        Notify([](Listener& listener) { listener.OnOpen(); });
        while (!isEnded) co_await Read();
    }

    asio::awaitable<void> Handshake(const Address& target, const WebHeaders& headers) {
        stream.set_option(websocket::stream_base::decorator([headers](websocket::request_type& request) {
            for (const auto& [name, value] : headers) request.set(name, value);
        }));
        stream.control_callback([this](websocket::frame_type kind, beast::string_view text) {
            if (isEnded) return;
            if (kind == websocket::frame_type::close) {
                // The server sends nothing after this, so don't wait until it drops the connection. End
                // later, in a posted call, so that our own close frame goes out first.
                Post([](Connection& connection) { connection.EndByServer(); });
            } else if (kind == websocket::frame_type::pong && text == pingText) {
                Notify([](Listener& listener) { listener.OnPong(); });
            }
        });
        const std::string path = target.path + (target.query.empty() ? "" : "?" + target.query);
        co_await stream.async_handshake(response, target.HostAndPort(), path, use_awaitable);
    }

    asio::awaitable<void> Read() {
        std::string message;
        auto buffer = asio::dynamic_buffer(message);
        co_await stream.async_read(buffer, use_awaitable);
        if (isEnded) co_return;
        Notify([isText = stream.got_text(), message = std::move(message)](Listener& listener) mutable {
            if (isText) {
                listener.OnText(std::move(message));
            } else {
                listener.OnBinary(std::move(message));
            }
        });
    }

    void Write(Item item) {
        outbox.push_back(std::move(item));
        if (isWriting) return;
        isWriting = true;
        Spawn(WriteAll());
    }

    asio::awaitable<void> WriteAll() {
        while (!outbox.empty()) {
            const Item item = std::move(outbox.front());
            outbox.pop_front();
            if (item.closeCode != 0) { // not a message, but a request to close
                const websocket::close_reason reason(static_cast<websocket::close_code>(item.closeCode),
                                                     item.bytes);
                co_await stream.async_close(reason, use_awaitable);
                End(item.closeCode, item.bytes);
                co_return;
            }
            stream.text(item.isText);
            const auto bytes = asio::buffer(item.bytes);
            co_await stream.async_write(bytes, use_awaitable);
            if (isEnded) co_return;
            PostCompletion(true);
        }
        isWriting = false;
    }

    void LimitTime(std::chrono::duration<double> time) {
        timer.expires_after(std::chrono::duration_cast<std::chrono::milliseconds>(time));
        timer.async_wait([self = shared_from_this()](beast::error_code cancelled) {
            if (!cancelled) self->End(brokenCode, std::string(WebAnswer::timeoutError));
        });
    }

    void Abort() override { End(brokenCode, "The network was shut down"); }

    void Fail(std::exception_ptr exception) {
        if (!exception) return;
        try {
            std::rethrow_exception(exception);
        } catch (const boost::system::system_error& error) {
            if (error.code() == asio::error::operation_aborted) {
                // Our own code has closed the connection, and it also calls End.
            } else if (error.code() == websocket::error::closed) {
                EndByServer();
            } else if (error.code() == websocket::error::upgrade_declined) {
                End(brokenCode, HttpStatus::Describe(static_cast<int>(response.result_int())));
            } else {
                End(brokenCode, error.code().message());
            }
        } catch (const std::exception& error) {
            End(brokenCode, error.what());
        }
    }

    void EndByServer() { End(stream.reason().code, stream.reason().reason.c_str()); }

    void End(int code, const std::string& reason) {
        if (isEnded) return;
        isEnded = true;
        isOpen = false;
        Notify([self = shared_from_this()](Listener&) {
            // All messages that are still waiting have failed.
            constexpr bool isSent = false;
            while (self->CompleteOldest(isSent)) continue;
        });
        Notify([code, reason](Listener& listener) { listener.OnClose(code, reason); });
        timer.cancel();
        stream.next_layer().Cut();
    }

    void PostCompletion(bool sent) {
        Notify([self = shared_from_this(), sent](Listener&) { self->CompleteOldest(sent); });
    }

    /// Returns false if no send is waiting.
    bool CompleteOldest(bool sent) {
        Completion completion;
        {
            const std::lock_guard lock(completionsMutex);
            if (completions.empty()) return false;
            completion = std::move(completions.front());
            completions.pop_front();
        }
        if (completion) completion(sent);
        return true;
    }

    /// Calls the listener on the thread that it was created for.
    template <class F>
    void Notify(F call) {
        if (thread == Thread::Io) {
            CallListener(call);
        } else {
            MainThread::Post(
                [self = shared_from_this(), call = std::move(call)]() mutable { self->CallListener(call); });
        }
    }

    template <class F>
    void CallListener(F& call) {
        // The mutex is recursive, since a listener may destroy the socket that calls it.
        const std::lock_guard lock(listenerMutex);
        if (!listener) return;
        try {
            call(*listener);
        } catch (...) {
            Log::Exception("A socket's listener failed");
        }
    }

    std::recursive_mutex listenerMutex;
    Listener* listener;
    const Thread thread;

    std::mutex completionsMutex;
    std::deque<Completion> completions; ///< One for each send that hasn't been completed, in order.

    std::atomic<bool> isOpen = false;
    bool isEnded = false;
    bool isWriting = false;
    bool isPinging = false;
    std::deque<Item> outbox;

    websocket::stream<Wire, false> stream; // without compression
    websocket::response_type response;
    asio::steady_timer timer;
};

WebSocket::WebSocket(Listener& listener, Thread thread)
    : listener(listener)
    , thread(thread) {}

WebSocket::~WebSocket() {
    if (connection) connection->Forget();
}

void WebSocket::Connect(const std::string& address) {
    if (connection) return;
    const auto target = Address::Parse(address);
    connection = Connection::New(*this, target && target->IsTls());
    SocketThread::Add(connection);
    connection->Open(target, headers, timeout);
}

void WebSocket::SendText(std::string text, Completion completion) {
    Send(std::move(text), true, std::move(completion));
}

void WebSocket::SendBinary(std::string bytes, Completion completion) {
    Send(std::move(bytes), false, std::move(completion));
}

void WebSocket::Send(std::string bytes, bool isText, Completion completion) {
    if (connection) {
        connection->Send(std::move(bytes), isText, std::move(completion));
    } else if (completion) {
        completion(false);
    }
}

void WebSocket::Ping() {
    if (connection) connection->Ping();
}

void WebSocket::Close(int code, std::string reason) {
    if (connection) connection->Close(code, std::move(reason));
}

bool WebSocket::IsOpen() const {
    return connection && connection->IsOpen();
}
