#pragma once

#include "engine/net/WebHeaders.h"

#include <cstddef>
#include <functional>
#include <memory>
#include <string>

/// A line to a server on which both sides send messages ("ws://" or "wss://"). It connects once; another
/// attempt takes another socket. The server's pings are answered, and a line that has gone dead is noticed
/// and closed.
///
/// Who owns a socket listens to it: once the socket is destroyed, its listener isn't called any more.
class WebSocket {
public:
    class Listener {
    public:
        virtual void OnOpen() {}
        virtual void OnText(std::string) {}
        virtual void OnBinary(std::string) {}
        /// The answer to a Ping.
        virtual void OnPong() {}
        /// The last call, and exactly one follows every Connect, also when no line came about. The code is
        /// the one that closed the line, or 1006 with the error as reason when it broke or never opened.
        virtual void OnClose(int /*code*/, const std::string& /*reason*/) {}

    protected:
        ~Listener() = default;
    };

    /// Where the listener and the completions of sends are called.
    enum class Thread {
        Main,
        Io, ///< At once, on the thread that all sockets share: be quick, and mind your locks.
    };

    explicit WebSocket(Listener& listener, Thread thread = Thread::Main);
    WebSocket(const WebSocket&) = delete;
    /// Drops the line without a word to the server. Waits for a call to the listener that is just running on
    /// the io thread, and completes what is unsent as failed.
    ~WebSocket();

    // To be set before Connect.
    WebHeaders headers;
    double timeout = 20;                 ///< Seconds for the whole way to an open line.
    std::size_t fragmentSize = 16 << 10; ///< Longer messages are sent in pieces of this many bytes.
    std::size_t messageLimit = 16 << 20; ///< A longer message closes the line.

    void Connect(const std::string& address);

    /// Told once for every send whether the message has left, in the order of sending. False when the line
    /// closed before, or wasn't open.
    using Completion = std::function<void(bool sent)>;

    void SendText(std::string text, Completion completion = {});
    void SendBinary(std::string bytes, Completion completion = {});
    void Ping();

    /// Closes the line once all earlier sends have left. OnClose comes when the server has agreed, and after
    /// five seconds at the latest.
    void Close(int code = 1000, std::string reason = {});

    bool IsOpen() const;

private:
    class Connection;

    void Send(std::string bytes, bool isText, Completion completion);

    Listener& listener;
    const Thread thread;
    std::shared_ptr<Connection> connection; ///< The part of it that lives on the io thread; set by Connect.
};
