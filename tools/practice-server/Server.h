#pragma once

#include <memory>
#include <string>

class Connections;
class Faults;
class RequestLog;
class Routes;
class Timers;

/// Serves the routes on loopback, over HTTP, event streams and websockets, all on the thread that calls Run.
class Server {
public:
    explicit Server(unsigned short port); // 0 picks a free one
    ~Server();

    std::string Host() const; // such as "127.0.0.1:8787"
    Timers& GetTimers();

    /// Serves until the process is told to terminate or, if `untilEof` is set, until standard input closes.
    void Run(const Routes& routes, Faults& faults, RequestLog& requestLog, Connections& connections,
             bool untilEof);

private:
    struct Net;
    std::unique_ptr<Net> net;
};
