#include "Dates.h"

#include <fmt/chrono.h>

std::string Dates::ToText(std::time_t time) {
    return fmt::format("{:%Y-%m-%dT%H:%M:%SZ}", fmt::gmtime(time));
}

std::time_t Dates::Read(std::string_view text) {
    std::tm time{};
    strptime(std::string(text).c_str(), "%Y-%m-%dT%H:%M:%SZ", &time);
    return timegm(&time);
}

std::int64_t Dates::SecondsUntil(std::string_view text) {
    return Read(text) - std::time(nullptr);
}

std::string Dates::In(std::int64_t seconds) {
    return ToText(std::time(nullptr) + seconds);
}

std::int64_t Dates::Today() {
    return std::time(nullptr) / 86400;
}
