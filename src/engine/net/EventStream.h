#pragma once

#include "engine/core/Callback.h"
#include "engine/net/WebHeaders.h"

#include <memory>
#include <string>

/// One message of an EventStream.
struct ServerEvent {
    std::string name; ///< "message" when the server gives none.
    std::string data;
    std::string id;
};

/// Listens to a server that sends events over HTTP as they happen ("text/event-stream"). A stream that breaks
/// off is taken up again after a wait that grows with every failure, from the last event that arrived. Main
/// thread only.
class EventStream {
public:
    enum class State {
        Closed,
        Connecting,
        Open,
        Waiting, ///< Broken off; the next attempt will come.
    };

    EventStream() = default;
    EventStream(const EventStream&) = delete;
    ~EventStream();

    Event<> connected;
    /// Raised with the reason once for each time that the stream is lost, however many attempts follow. When
    /// the server refuses it (an expired login, say), no attempt follows and the state is Closed.
    Event<const std::string&> disconnected;
    Event<const ServerEvent&> received;

    /// Leaves any earlier stream and opens this one.
    void Connect(std::string address, WebHeaders headers = {});
    /// Quiet: nothing is raised for it.
    void Close();

    State GetState() const { return state; }

    /// Raises an event as if it had come from the server. For tests and for stand-ins of a server.
    void Inject(const ServerEvent& event) { received(event); }

private:
    class Connection;

    std::shared_ptr<Connection> connection;
    State state = State::Closed;
};
