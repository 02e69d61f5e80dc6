#pragma once

#include <memory>
#include <string>

namespace boost::asio {
class io_context;
}

/// The thread that all web sockets share.
namespace SocketThread {

/// Something that uses the thread and has to end with it.
class Session {
public:
    virtual ~Session() = default;
    /// Called on the thread before it ends.
    virtual void Abort() = 0;
};

/// The thread's queue, which is never destroyed. Posted work waits until the thread runs.
boost::asio::io_context& Context();

/// Registers a session, which is aborted if the thread ends first. Starts the thread if necessary. Main
/// thread only, as is Shutdown.
void Add(std::weak_ptr<Session> session);
void Shutdown();

} // namespace SocketThread
