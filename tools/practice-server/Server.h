#pragma once

#include <memory>
#include <string>

class Connections;
class Faults;
class RequestLog;
class Routes;
class Timers;

/// Listens on loopback and carries what the topics say over HTTP, event streams and websockets. All runs on
/// the thread that calls Run.
class Server {
public:
    explicit Server(unsigned short port); // 0 takes a free one
    ~Server();

    std::string Host() const; // such as "127.0.0.1:8787"
    Timers& GetTimers();

    /// Serves until the process is asked to end, or until the end of the standard input when that is wanted.
    void Run(const Routes& routes, Faults& faults, RequestLog& requestLog, Connections& connections,
             bool untilEof);

private:
    struct Net;
    std::unique_ptr<Net> net;
};
