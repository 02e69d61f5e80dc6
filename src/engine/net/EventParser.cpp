/*
 * Turns a byte stream into events character by character, so that a piece may end anywhere, even
 * between "\r" and "\n". A finished line can set a field of the pending event, and an empty line
 * completes that event. The partial line, the pending event and the two flags carry over from one
 * piece to the next.
 */
#include "engine/net/EventParser.h"

#include <charconv>
#include <utility>

namespace {

constexpr std::size_t maxEventSize = 4 << 20;

} // namespace

bool EventParser::Add(std::string_view piece, const std::function<void(ServerEvent)>& found) {
    for (const char c : piece) {
        // A line ends with "\r", "\n" or both.
        const bool isSecondHalf = c == '\n' && afterReturn;
        afterReturn = c == '\r';
        if (isSecondHalf) continue;
        if (c == '\r' || c == '\n') {
            ReadLine(found);
            line.clear();
        } else {
            line += c;
        }
        if (line.size() + event.data.size() > maxEventSize) return false;
    }
    return true;
}

void EventParser::Restart() {
    line.clear();
    // An id read for the incomplete event is dropped too, or the new connection would skip that
    // event.
    event = {.id = lastId};
    isFirstLine = true;
    afterReturn = false;
}

void EventParser::ReadLine(const std::function<void(ServerEvent)>& found) {
    std::string_view text = line;
    if (isFirstLine && text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3); // byte order mark
    isFirstLine = false;
    if (text.empty()) return FinishEvent(found);

    const auto colon = text.find(':');
    std::string_view value = colon == std::string_view::npos ? "" : text.substr(colon + 1);
    if (value.starts_with(' ')) value.remove_prefix(1);
    ReadField(text.substr(0, colon), value);
}

void EventParser::FinishEvent(const std::function<void(ServerEvent)>& found) {
    // The id counts even if the event has no data and isn't passed on. Later events without an id
    // inherit it.
    lastId = event.id;
    ServerEvent finished = std::exchange(event, {.id = lastId});
    if (finished.data.empty()) return;
    // Data lines "a" and "b" were stored as "a\nb\n" and become "a\nb".
    finished.data.pop_back(); // the line break after its last line
    if (finished.name.empty()) finished.name = "message";
    found(std::move(finished));
}

void EventParser::ReadField(std::string_view name, std::string_view value) {
    if (name == "event") {
        event.name = value;
    } else if (name == "data") {
        event.data.append(value).push_back('\n');
    } else if (name == "id" && value.find('\0') == std::string_view::npos) {
        event.id = value;
    } else if (name == "retry") {
        unsigned milliseconds = 0;
        const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), milliseconds);
        // "1500" gives 1.5 seconds; "15s" or an empty value leaves the previous delay.
        if (error == std::errc() && end == value.data() + value.size()) retrySeconds = milliseconds / 1000.0;
    }
}
