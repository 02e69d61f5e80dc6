#pragma once

#include "engine/net/EventStream.h"

#include <cstddef>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

/// Takes a "text/event-stream" apart, in whatever pieces it arrives.
class EventParser {
public:
    /// False when the server sends more than an event may hold.
    bool Add(std::string_view piece, const std::function<void(ServerEvent)>& found);

    /// The id of the last whole event, from which a new stream goes on.
    const std::string& LastId() const { return lastId; }
    /// How long the server wants us to wait before we come back.
    std::optional<double> RetrySeconds() const { return retrySeconds; }

    /// For a new stream: forgets what was left unfinished.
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
