#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// A moment in UTC, to the millisecond. Records hold their dates as such; in JSON they are ISO texts, and an
/// empty text or one that is no date leaves the record's date as it was.
struct Date {
    /// Since the beginning of 1970. A date that nobody set is the first moment of year 1, before all others.
    std::int64_t milliseconds = -62'135'596'800'000;

    static Date Now();
    static Date Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    /// Reads what servers write ("2023-05-01T08:30:00.250Z", with an offset, or with neither, which counts as
    /// UTC) and American texts ("5/1/2023 8:30 PM", "May 1, 2023", "Mon, 01 May 2023 08:30:00 GMT").
    static std::optional<Date> Parse(std::string_view text);
    static Date FromSeconds(std::int64_t seconds);

    bool IsSet() const { return *this != Date(); }
    /// Since 1970, to the nearest whole second, halves to the even one.
    std::int64_t Seconds() const;
    /// Units of 100 ns since the year 1601.
    std::int64_t FileTime() const { return (milliseconds + 11'644'473'600'000) * 10'000; }
    /// The next midnight in UTC; a day on when it is midnight.
    Date NextDay() const;

    /// "2023-05-01T08:30:00.25Z", the fraction only where there is one.
    std::string ToText() const;
    /// The day as people of a language ("en", "es", "zh", "ja", "vi") write it in short: "5/1/2023".
    std::string ToShortText(std::string_view language = "en") const;

    auto operator<=>(const Date&) const = default;
};
