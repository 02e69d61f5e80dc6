#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// A moment in UTC, to the millisecond. Records use it for their dates. In JSON, a date is an ISO string. An
/// empty or invalid string leaves the record's date unchanged.
struct Date {
    /// Since the start of 1970. The default, the start of the year 1, means that the date isn't set.
    std::int64_t milliseconds = -62'135'596'800'000;

    static Date Now();
    static Date Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    /// Parses the dates of servers ("2023-05-01T08:30:00.250Z", with an offset, or with neither, which means
    /// UTC) and American ones ("5/1/2023 8:30 PM", "May 1, 2023", "Mon, 01 May 2023 08:30:00 GMT").
    static std::optional<Date> Parse(std::string_view text);
    static Date FromSeconds(std::int64_t seconds);

    bool IsSet() const { return *this != Date(); }
    /// Since the start of 1970, rounded to the nearest second (halves to the even one).
    std::int64_t Seconds() const;
    /// In units of 100 ns since the start of 1601.
    std::int64_t FileTime() const { return (milliseconds + 11'644'473'600'000) * 10'000; }
    /// The next midnight in UTC. If this date is a midnight itself, returns the one a day later.
    Date NextDay() const;

    /// Returns "2023-05-01T08:30:00.25Z", without the fraction if that is zero.
    std::string ToText() const;
    /// Returns a short date such as "5/1/2023", in the style of a language: "en", "es", "zh", "ja" or "vi".
    std::string ToShortText(std::string_view language = "en") const;

    auto operator<=>(const Date&) const = default;
};
