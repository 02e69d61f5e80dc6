#pragma once

#include "engine/net/WebHeaders.h"

#include <cstddef>
#include <functional>
#include <memory>
#include <string>

/// A connection over which client and server send each other messages ("ws://" or "wss://"). Each socket
/// connects only once. It answers the server's pings. It also sends pings, and closes if the server
/// doesn't answer them.
///
/// The listener must exist for as long as the socket. It isn't called after the socket has been destroyed.
class WebSocket {
public:
    class Listener {
    public:
        virtual void OnOpen() {}
        virtual void OnText(std::string) {}
        virtual void OnBinary(std::string) {}
        /// The server has answered a Ping.
        virtual void OnPong() {}
        /// The last call. There is exactly one for each Connect, even if the connection is never opened.
        /// `code` is the status code of the close frame, or 1006 if the connection dropped or couldn't be
        /// opened; `reason` is then the error.
        virtual void OnClose(int /*code*/, const std::string& /*reason*/) {}

    protected:
        ~Listener() = default;
    };

    /// The thread on which listeners and completions are called.
    enum class Thread {
        Main,
        Io, ///< The thread that all sockets share. Calls come at once, so be quick and beware of deadlocks.
    };

    explicit WebSocket(Listener& listener, Thread thread = Thread::Main);
    WebSocket(const WebSocket&) = delete;
    /// Drops the connection without notifying the server. Waits for a listener that is being called on the
    /// shared thread. Messages that haven't been sent yet are completed as failed.
    ~WebSocket();

    // Set these before Connect.
    WebHeaders headers;
    double timeout = 20;                 ///< Seconds until the connection has to be open.
    std::size_t fragmentSize = 16 << 10; ///< Longer messages are sent in fragments of this many bytes.
    std::size_t messageLimit = 16 << 20; ///< Receiving a longer message closes the connection.

    void Connect(const std::string& address);

    /// Called once per send, in order: true once the message has left, false if the connection closed first
    /// or wasn't open.
    using Completion = std::function<void(bool sent)>;

    void SendText(std::string text, Completion completion = {});
    void SendBinary(std::string bytes, Completion completion = {});
    void Ping();

    /// Closes the connection once all earlier messages have been sent. OnClose is called when the server has
    /// confirmed, or after five seconds.
    void Close(int code = 1000, std::string reason = {});

    bool IsOpen() const;

private:
    class Connection;

    void Send(std::string bytes, bool isText, Completion completion);

    Listener& listener;
    const Thread thread;
    std::shared_ptr<Connection> connection; ///< The part that runs on the shared thread; set by Connect.
};
