#include "engine/net/EventStream.h"

#include "engine/core/MainThread.h"
#include "engine/net/EventParser.h"
#include "engine/net/HttpThread.h"
#include "engine/net/HttpTransfer.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr double firstWait = 1;
constexpr double shortestWait = 0.1;
constexpr double longestWait = 60;
constexpr double headTimeout = 30;

} // namespace

/// One stream with all its attempts. It reaches its owner only on the main thread, and only until Leave.
class EventStream::Connection : public HttpTransfer, public std::enable_shared_from_this<Connection> {
public:
    Connection(EventStream& owner, std::string address, WebHeaders headers)
        : HttpTransfer({})
        , owner(&owner)
        , address(std::move(address))
        , headers(std::move(headers)) {
        Prepare(NextCall());
    }

    void Leave() {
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
        isAccepted = status == 200 && received.Get("Content-Type").starts_with("text/event-stream");
        if (!isAccepted) return status != 200 || Refuse("Not an event stream");
        call.stallTimeout = 0; // from here on silence is fine
        isLost = false;
        Tell([](EventStream& stream) {
            stream.state = State::Open;
            stream.connected();
        });
        return true;
    }

    bool OnBody(std::string_view piece) override {
        if (!isAccepted) return true;
        failures = 0;
        const bool isFine = parser.Add(piece, [this](ServerEvent event) {
            Tell([event = std::move(event)](EventStream& stream) { stream.received(event); });
        });
        return isFine || Refuse("Event too large");
    }

    void OnEnd(std::string error) override {
        const bool isFinal = error == abortedError || IsRefused();
        if (error.empty()) error = "The stream has ended";
        const bool isNews = !std::exchange(isLost, true) || isFinal;
        Tell([isFinal, isNews, error = std::move(error)](EventStream& stream) {
            stream.state = isFinal ? State::Closed : State::Waiting;
            if (isNews) stream.disconnected(error);
        });
        if (isFinal) return;

        const double wait = std::max(parser.RetrySeconds().value_or(firstWait), shortestWait);
        parser.Restart();
        Prepare(NextCall());
        HttpThread::Start(shared_from_this(), std::min(std::ldexp(wait, failures), longestWait));
        failures = std::min(failures + 1, 10);
    }

    /// Whether the server has understood and doesn't want us, so that asking again is no use.
    bool IsRefused() const {
        static constexpr int passing[] = {408, 425, 429};
        if (status == 200 || status == 0) return false;
        return status < 500 && std::ranges::find(passing, status) == std::end(passing);
    }

    template <class F>
    void Tell(F change) {
        MainThread::Post([self = shared_from_this(), change = std::move(change)] {
            if (self->owner) change(*self->owner);
        });
    }

    EventStream* owner;
    const std::string address;
    const WebHeaders headers;

    EventParser parser;
    bool isAccepted = false;
    bool isLost = false;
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
    if (connection) std::exchange(connection, nullptr)->Leave();
    state = State::Closed;
}
