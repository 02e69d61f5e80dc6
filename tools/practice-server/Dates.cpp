/*
 * Converts between UTC text and time_t, and measures time against a clock that a ScopedTime can
 * replace.
 */
#include "Dates.h"

#include <fmt/chrono.h>

#include <utility>

namespace {

std::optional<std::time_t> scopedTime;

std::time_t GetTime() {
    return scopedTime ? *scopedTime : std::time(nullptr);
}

} // namespace

std::string Dates::Format(std::time_t time) {
    return fmt::format("{:%Y-%m-%dT%H:%M:%SZ}", fmt::gmtime(time));
}

std::time_t Dates::Parse(std::string_view text) {
    std::tm time{};
    strptime(std::string(text).c_str(), "%Y-%m-%dT%H:%M:%SZ", &time);
    return timegm(&time);
}

std::int64_t Dates::SecondsUntil(std::string_view text) {
    return Parse(text) - GetTime();
}

std::string Dates::FromNow(std::int64_t seconds) {
    return Format(GetTime() + seconds);
}

std::int64_t Dates::Today() {
    // The division drops the time of day: 86399 is still day 0, 86400 is day 1.
    return GetTime() / 86400;
}

// Keeps the override it replaces, so nested objects restore each other's times.
Dates::ScopedTime::ScopedTime(std::time_t time)
    : before(std::exchange(scopedTime, time)) {}

Dates::ScopedTime::~ScopedTime() {
    scopedTime = before;
}
