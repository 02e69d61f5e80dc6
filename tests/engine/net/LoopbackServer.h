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

/// A server on loopback for tests. The script handles each connection on a thread of its own. When it returns
/// or throws, the connection is closed.
class LoopbackServer {
public:
    using Socket = boost::asio::ip::tcp::socket;
    using Script = std::function<void(Socket&)>;

    explicit LoopbackServer(Script script);
    ~LoopbackServer();

    /// Returns the server's address with this path, such as "http://127.0.0.1:12345/".
    std::string Url(const std::string& path = "/", const std::string& start = "http://127.0.0.1") const;

private:
    void Accept();

    const Script script;
    boost::asio::io_context context;
    boost::asio::ip::tcp::acceptor acceptor;
    std::mutex mutex;
    bool isEnding = false;
    std::list<int> handles; ///< Duplicates, since scripts may close their sockets
    std::list<std::thread> connections;
    std::thread accepting;
};

/// A request that a script has received and has to answer.
struct HttpExchange {
    using Request = boost::beast::http::request<boost::beast::http::string_body>;

    LoopbackServer::Socket& socket;
    Request request;

    std::string Header(std::string_view name) const;
    /// Sends a complete response. Each line in `headers` has to end with "\r\n".
    void Answer(int status, std::string_view body = {}, std::string_view headers = {});
    void Write(std::string_view bytes);
    /// Sends nothing until the client has disconnected.
    void WaitForEnd();
};

/// Turns a script for single requests into one for connections.
LoopbackServer::Script Http(std::function<void(HttpExchange&)> script);

/// Runs what is posted to the main thread until the condition is true. Returns false if that takes more
/// than thirty seconds.
bool RunUntil(const std::function<bool()>& condition);
