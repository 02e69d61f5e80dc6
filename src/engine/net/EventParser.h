#pragma once

#include "engine/net/EventStream.h"

#include <cstddef>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

/// Parses a "text/event-stream" that arrives in pieces of any size.
class EventParser {
public:
    /// Calls `found` for each complete event. Returns false if an event is too large.
    bool Add(std::string_view piece, const std::function<void(ServerEvent)>& found);

    /// The id of the last complete event. A new connection continues after that.
    const std::string& LastId() const { return lastId; }
    /// The delay before reconnecting, if the server has set one.
    std::optional<double> RetrySeconds() const { return retrySeconds; }

    /// Prepares for a new connection: drops the event that wasn't complete.
    void Restart();

private:
    void ReadLine(const std::function<void(ServerEvent)>& found);
    void FinishEvent(const std::function<void(ServerEvent)>& found);
    void ReadField(std::string_view name, std::string_view value);

    std::string line;
    ServerEvent event;
    std::string lastId;
    std::optional<double> retrySeconds;
    bool isFirstLine = true;
    bool afterReturn = false;
};
