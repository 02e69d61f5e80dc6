#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/http/message.hpp>
#include <boost/beast/http/string_body.hpp>

#include <functional>
#include <list>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>

/// A server on loopback that does what a test wants: each connection is handed to the script on a thread of
/// its own, and closed when the script returns or throws.
class LoopbackServer {
public:
    using Socket = boost::asio::ip::tcp::socket;
    using Script = std::function<void(Socket&)>;

    explicit LoopbackServer(Script script);
    ~LoopbackServer();

    /// "http://127.0.0.1:12345" and the path.
    std::string Url(const std::string& path = "/", const std::string& start = "http://127.0.0.1") const;

private:
    void Accept();

    const Script script;
    boost::asio::io_context context;
    boost::asio::ip::tcp::acceptor acceptor;
    std::mutex mutex;
    bool isEnding = false;
    std::list<int> handles; ///< Of all connections, as copies that outlive a script's closing of its socket.
    std::list<std::thread> connections;
    std::thread accepting;
};

/// A request that has arrived, to be answered by a script.
struct HttpExchange {
    using Request = boost::beast::http::request<boost::beast::http::string_body>;

    LoopbackServer::Socket& socket;
    Request request;

    std::string Header(std::string_view name) const;
    /// A whole answer. `headers` are lines that each end with "\r\n".
    void Answer(int status, std::string_view body = {}, std::string_view headers = {});
    void Write(std::string_view bytes);
    /// Keeps silent until the client has gone.
    void WaitForEnd();
};

/// Makes a script for connections from one for the requests that arrive on them.
LoopbackServer::Script Http(std::function<void(HttpExchange&)> script);

/// Runs what is posted to the main thread until the condition holds; false after thirty seconds in vain.
bool RunUntil(const std::function<bool()>& condition);
