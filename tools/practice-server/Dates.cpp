#include "Dates.h"

#include <fmt/chrono.h>

#include <utility>

namespace {

std::optional<std::time_t> moment;

std::time_t GetTime() {
    return moment ? *moment : std::time(nullptr);
}

} // namespace

std::string Dates::ToText(std::time_t time) {
    return fmt::format("{:%Y-%m-%dT%H:%M:%SZ}", fmt::gmtime(time));
}

std::time_t Dates::Read(std::string_view text) {
    std::tm time{};
    strptime(std::string(text).c_str(), "%Y-%m-%dT%H:%M:%SZ", &time);
    return timegm(&time);
}

std::int64_t Dates::SecondsUntil(std::string_view text) {
    return Read(text) - GetTime();
}

std::string Dates::In(std::int64_t seconds) {
    return ToText(GetTime() + seconds);
}

std::int64_t Dates::Today() {
    return GetTime() / 86400;
}

Dates::ScopedTime::ScopedTime(std::time_t time)
    : before(std::exchange(moment, time)) {}

Dates::ScopedTime::~ScopedTime() {
    moment = before;
}
