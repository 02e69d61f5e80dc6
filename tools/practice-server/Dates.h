#pragma once

#include <cstdint>
#include <ctime>
#include <optional>
#include <string>
#include <string_view>

namespace Dates {

/// As answers write times: "2031-05-01T10:00:00Z".
std::string Format(std::time_t time);

/// The other way round.
std::time_t Parse(std::string_view text);
/// Negative for a time that is past.
std::int64_t SecondsUntil(std::string_view text);

/// Now, or so many seconds from now.
std::string FromNow(std::int64_t seconds);
inline std::string Now() {
    return FromNow(0);
}

/// Counted in UTC.
std::int64_t Today();

/// For as long as it lives, it is this time: midnights at which nobody played are lived through later.
class ScopedTime {
public:
    explicit ScopedTime(std::time_t time);
    ~ScopedTime();
    ScopedTime(const ScopedTime&) = delete;

private:
    const std::optional<std::time_t> before;
};

} // namespace Dates
