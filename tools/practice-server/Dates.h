#pragma once

#include <cstdint>
#include <ctime>
#include <optional>
#include <string>
#include <string_view>

namespace Dates {

/// Formats a time as in responses: "2031-05-01T10:00:00Z".
std::string Format(std::time_t time);

/// Parses a time in the same format.
std::time_t Parse(std::string_view text);
/// Negative if the time has passed.
std::int64_t SecondsUntil(std::string_view text);

/// Returns the time `seconds` from now, formatted.
std::string FromNow(std::int64_t seconds);
inline std::string Now() {
    return FromNow(0);
}

/// Returns the current day in UTC, as the number of days since 1970 began.
std::int64_t Today();

/// Overrides the current time while the object exists, for instance to catch up on past midnights.
class ScopedTime {
public:
    explicit ScopedTime(std::time_t time);
    ~ScopedTime();
    ScopedTime(const ScopedTime&) = delete;

private:
    const std::optional<std::time_t> before;
};

} // namespace Dates
