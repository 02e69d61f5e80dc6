#pragma once

#include "engine/core/Callback.h"
#include "engine/net/WebHeaders.h"

#include <memory>
#include <string>

/// One message of an EventStream.
struct ServerEvent {
    std::string name; ///< "message" if the server names none.
    std::string data;
    std::string id;
};

/// Receives events that a server sends over HTTP as they happen ("text/event-stream"). If the connection
/// drops, it reconnects after a delay that grows with every failure, and continues after the last event
/// received. Main thread only.
class EventStream {
public:
    enum class State {
        Closed,
        Connecting,
        Open,
        Waiting, ///< The connection dropped; there will be another attempt.
    };

    EventStream() = default;
    EventStream(const EventStream&) = delete;
    ~EventStream();

    Event<> connected;
    /// Raised with the reason when the connection drops or the first attempt fails, but not for failed
    /// attempts after that. If the server refuses the connection, as it does after a login has expired, this
    /// is always raised. There are no further attempts then, and the state is Closed.
    Event<const std::string&> disconnected;
    Event<const ServerEvent&> received;

    /// Connects to an address. Closes the previous connection first.
    void Connect(std::string address, WebHeaders headers = {});
    /// Closes the stream without raising an event.
    void Close();

    State GetState() const { return state; }

    /// Raises an event as if it had come from the server. For tests, and for code that replaces a server.
    void Inject(const ServerEvent& event) { received(event); }

private:
    class Connection;

    std::shared_ptr<Connection> connection;
    State state = State::Closed;
};
