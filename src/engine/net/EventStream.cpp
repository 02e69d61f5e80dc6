#include "engine/net/EventStream.h"

#include "engine/core/MainThread.h"
#include "engine/net/EventParser.h"
#include "engine/net/HttpThread.h"
#include "engine/net/HttpTransfer.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr double defaultWait = 1;
constexpr double minWait = 0.1;
constexpr double maxWait = 60;
constexpr double headTimeout = 30;

} // namespace

/// The connection of a stream, including all attempts to reconnect. It accesses the stream only on the main
/// thread, and not after Abandon has been called.
class EventStream::Connection : public HttpTransfer, public std::enable_shared_from_this<Connection> {
public:
    Connection(EventStream& owner, std::string address, WebHeaders headers)
        : HttpTransfer({})
        , owner(&owner)
        , address(std::move(address))
        , headers(std::move(headers)) {
        Prepare(NextCall());
    }

    void Abandon() {
        owner = nullptr;
        HttpThread::Cancel(shared_from_this());
    }

private:
    Call NextCall() {
        Call next{.method = "GET", .address = address, .headers = headers, .stallTimeout = headTimeout};
        next.headers.Set("Accept", "text/event-stream");
        next.headers.Set("Cache-Control", "no-store");
        if (!parser.LastId().empty()) next.headers.Set("Last-Event-ID", parser.LastId());
        return next;
    }

    bool OnHead() override {
        const bool isOk = status == 200;
        isAccepted = isOk && received.Get("Content-Type").starts_with("text/event-stream");
        if (isOk && !isAccepted) return Refuse("Not an event stream");
        if (!isAccepted) return true; // OnEnd handles the status
        call.stallTimeout = 0;        // from now on, the server may be silent
        isLossReported = false;
        PostToOwner([](EventStream& stream) {
            stream.state = State::Open;
            stream.connected();
        });
        return true;
    }

    bool OnBody(std::string_view piece) override {
        if (!isAccepted) return true;
        failures = 0;
        const bool isFine = parser.Add(piece, [this](ServerEvent event) {
            PostToOwner([event = std::move(event)](EventStream& stream) { stream.received(event); });
        });
        if (!isFine) return Refuse("Event too large");
        return true;
    }

    void OnEnd(std::string error) override {
        const bool isFinal = error == abortedError || IsRefused();
        if (error.empty()) error = "The stream has ended";
        // Of several failures in a row, only the first is reported, and the one after which we give up.
        const bool isReported = !isLossReported || isFinal;
        isLossReported = true; // until the server accepts a connection
        PostToOwner([isFinal, isReported, error = std::move(error)](EventStream& stream) {
            stream.state = isFinal ? State::Closed : State::Waiting;
            if (isReported) stream.disconnected(error);
        });
        if (isFinal) return;

        const double wait = std::max(parser.RetrySeconds().value_or(defaultWait), minWait);
        parser.Restart();
        Prepare(NextCall());
        const double longerWait = std::ldexp(wait, failures); // doubles with each failure since the last data
        HttpThread::Start(shared_from_this(), std::min(longerWait, maxWait));
        failures = std::min(failures + 1, 10);
    }

    /// Whether the server has refused the request in a way that makes another attempt pointless.
    bool IsRefused() const {
        static constexpr int retryable[] = {408, 425, 429};
        if (status == 200 || status == 0) return false;
        return status < 500 && std::ranges::find(retryable, status) == std::end(retryable);
    }

    template <class F>
    void PostToOwner(F change) {
        MainThread::Post([self = shared_from_this(), change = std::move(change)] {
            if (self->owner) change(*self->owner);
        });
    }

    EventStream* owner;
    const std::string address;
    const WebHeaders headers;

    EventParser parser;
    bool isAccepted = false;
    bool isLossReported = false;
    int failures = 0;
};

EventStream::~EventStream() {
    Close();
}

void EventStream::Connect(std::string address, WebHeaders headers) {
    Close();
    state = State::Connecting;
    connection = std::make_shared<Connection>(*this, std::move(address), std::move(headers));
    HttpThread::Start(connection);
}

void EventStream::Close() {
    const std::shared_ptr<Connection> closed = std::exchange(connection, nullptr);
    if (closed) closed->Abandon();
    state = State::Closed;
}
