#include "engine/data/Date.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <fmt/core.h>

namespace chrono = std::chrono;

namespace {

constexpr std::string_view Months[] = {"jan", "feb", "mar", "apr", "may", "jun",
                                       "jul", "aug", "sep", "oct", "nov", "dec"};
constexpr std::string_view Weekdays[] = {"sun", "mon", "tue", "wed", "thu", "fri", "sat"};

/// The end of the year 9999, the last that can be written. The day of a later date is taken from this one.
constexpr std::int64_t LastMillisecond = 253'402'300'799'999;

chrono::year_month_day DayOf(const Date& date) {
    const std::int64_t time = std::clamp(date.milliseconds, Date().milliseconds, LastMillisecond);
    return chrono::floor<chrono::days>(chrono::sys_time(chrono::milliseconds(time)));
}

/// Returns nothing if there is no such day.
std::optional<Date> Combine(int year, int month, int day, chrono::milliseconds time) {
    const chrono::year_month_day date(chrono::year(year), chrono::month(static_cast<unsigned>(month)),
                                      chrono::day(static_cast<unsigned>(day)));
    if (!date.ok()) return {};
    return Date{chrono::milliseconds(chrono::sys_days(date).time_since_epoch() + time).count()};
}

/// Collects the parts of a date: up to three numbers, a month's name, a time and an offset. The order of the
/// numbers decides which is the year, the month and the day.
class DateReader {
public:
    explicit DateReader(std::string_view text)
        : rest(text) {}

    std::optional<Date> Read() {
        while (!rest.empty()) {
            if (!ReadPart()) return {};
        }
        return Assemble();
    }

private:
    /// Reads the next part. Returns false if it can't belong to a date, as do the other functions that
    /// read a part.
    bool ReadPart() {
        const char c = rest.front();
        if (IsDigit(c)) return ReadNumber();
        if (IsLetter(c)) return ReadWord();
        if (hasTime && (c == '+' || c == '-')) return ReadOffset();
        return SkipSeparator();
    }

    static bool IsDigit(char c) { return c >= '0' && c <= '9'; }
    static bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

    std::string_view Take(bool (*belongs)(char)) {
        std::size_t count = 0;
        while (count < rest.size() && belongs(rest[count])) ++count;
        const std::string_view taken = rest.substr(0, count);
        rest.remove_prefix(count);
        return taken;
    }
    /// Returns -1 if the text isn't a number, or is too long for a date.
    static int NumberOf(std::string_view digits) {
        return digits.size() > 4 ? -1 : NumberText::Parse<int>(digits).value_or(-1);
    }
    bool SkipSeparator() {
        const char c = rest.front();
        rest.remove_prefix(1);
        return std::string_view(" ,/-.").find(c) != std::string_view::npos;
    }

    bool ReadNumber() {
        const std::string_view digits = Take(IsDigit);
        const bool areHours = rest.starts_with(':') && !hasTime;
        if (areHours) return ReadTime(NumberOf(digits));
        if (count == numbers.size()) return false;
        if (count == 0) isYearFirst = digits.size() == 4;
        const int number = NumberOf(digits);
        numbers[count] = number;
        ++count;
        return number >= 0; // NumberOf returns -1 if there are too many digits
    }

    bool ReadTime(int hours) {
        hasTime = true;
        hour = hours;
        rest.remove_prefix(1);
        minute = NumberOf(Take(IsDigit));
        if (rest.starts_with(':')) {
            rest.remove_prefix(1);
            second = NumberOf(Take(IsDigit));
        }
        if (rest.starts_with('.')) {
            rest.remove_prefix(1);
            std::string digits(Take(IsDigit).substr(0, 3));
            digits.resize(3, '0'); // ".5" means 500 milliseconds
            fraction = NumberOf(digits);
        }
        return hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    }

    /// Reads an offset from UTC: "+02:00", "+0200" or "+2".
    bool ReadOffset() {
        const int sign = rest.front() == '-' ? -1 : 1;
        rest.remove_prefix(1);
        const int number = NumberOf(Take(IsDigit)); // if it is -1, the result is negative and refused below
        // The last two digits are the minutes: "+530" and "+5:30" become 530, and "+5" becomes 500.
        int hoursAndMinutes = number;
        const bool isHour = number < 24;
        if (rest.starts_with(':')) {
            rest.remove_prefix(1);
            hoursAndMinutes = number * 100 + NumberOf(Take(IsDigit));
        } else if (isHour) {
            hoursAndMinutes = number * 100;
        }
        offset = sign * (hoursAndMinutes / 100 * 60 + hoursAndMinutes % 100);
        return hoursAndMinutes >= 0 && hoursAndMinutes <= 1400;
    }

    bool ReadWord() {
        const std::string word = Letters::Lower(Take(IsLetter));
        if (word == "t" || word == "z" || word == "gmt" || word == "utc") return true;
        if (word == "am" || word == "pm") {
            if (!hasTime || hour > 12) return false;
            hour = hour % 12 + (word == "pm" ? 12 : 0);
            return true;
        }
        const auto begins = [&](std::string_view name) { return word.starts_with(name); };
        if (const auto* found = std::ranges::find_if(Months, begins); found != std::end(Months)) {
            month = static_cast<int>(found - Months) + 1;
            return true;
        }
        return std::ranges::any_of(Weekdays, begins);
    }

    std::optional<Date> Assemble() const {
        const bool hasMonthName = month != 0;
        if (count != (hasMonthName ? 2 : 3)) return {};
        const auto time = chrono::hours(hour) + chrono::minutes(minute - offset) + chrono::seconds(second) +
                          chrono::milliseconds(fraction);
        // Without a month's name, the order is year, month, day or, as in America, month, day, year.
        const auto [a, b, c] = numbers;
        if (isYearFirst && hasMonthName) return Combine(a, month, b, time);
        if (isYearFirst) return Combine(a, b, c, time);
        if (hasMonthName) return Combine(FullYear(b), month, a, time);
        return Combine(FullYear(c), a, b, time);
    }

    /// Completes a year of two digits: 23 is 2023, and 99 is 1999.
    static int FullYear(int written) {
        if (written >= 100) return written;
        return written < 50 ? written + 2000 : written + 1900;
    }

    std::string_view rest;
    std::array<int, 3> numbers{};
    std::size_t count = 0;
    bool isYearFirst = false;
    int month = 0;
    bool hasTime = false;
    int hour = 0;
    int minute = 0;
    int second = 0;
    int fraction = 0;
    /// Minutes ahead of UTC.
    int offset = 0;
};

} // namespace

REFLECT(Date) {
    type.TextForm(
        [](void* value, std::string_view text) {
            const auto date = Date::Parse(text);
            if (date) *static_cast<Date*>(value) = *date;
            return date.has_value();
        },
        [](const void* value) { return static_cast<const Date*>(value)->ToText(); });
}

Date Date::Now() {
    return {Clock::UtcMilliseconds()};
}

Date Date::FromSeconds(std::int64_t seconds) {
    return {std::clamp(seconds, Date().milliseconds / 1000, LastMillisecond / 1000) * 1000};
}

Date Date::Of(int year, int month, int day, int hour, int minute, int second) {
    const auto time = chrono::hours(hour) + chrono::minutes(minute) + chrono::seconds(second);
    return Combine(year, month, day, time).value_or(Date());
}

std::optional<Date> Date::Parse(std::string_view text) {
    return DateReader(text).Read();
}

std::int64_t Date::Seconds() const {
    return NumberText::Round(static_cast<double>(milliseconds) / 1000);
}

Date Date::NextDay() const {
    const auto day = chrono::floor<chrono::days>(chrono::milliseconds(milliseconds));
    return {chrono::milliseconds(day + chrono::days(1)).count()};
}

std::string Date::ToText() const {
    const chrono::year_month_day day = DayOf(*this);
    const chrono::milliseconds midnight = chrono::sys_days(day).time_since_epoch();
    const std::int64_t time = milliseconds - midnight.count();
    std::string text =
        fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}.{:03}", int(day.year()), unsigned(day.month()),
                    unsigned(day.day()), time / 3'600'000, time / 60'000 % 60, time / 1000 % 60, time % 1000);
    const bool hasFraction = time % 1000 != 0;
    // Omit the zeros at the end of the fraction, or all of it with its point.
    text.erase(hasFraction ? text.find_last_not_of('0') + 1 : text.rfind('.'));
    return text + 'Z';
}

std::string Date::ToShortText(std::string_view language) const {
    struct Form {
        std::string_view language;
        std::string_view pattern;
    };
    constexpr Form Forms[] = {{"es", "{2}/{1}/{0}"},
                              {"zh", "{0}/{1}/{2}"},
                              {"ja", "{0}/{1:02}/{2:02}"},
                              {"vi", "{2:02}/{1:02}/{0}"}};
    std::string_view pattern = "{1}/{2}/{0}";
    for (const Form& form : Forms) {
        if (form.language == language) pattern = form.pattern;
    }
    const chrono::year_month_day day = DayOf(*this);
    return fmt::format(fmt::runtime(pattern), int(day.year()), unsigned(day.month()), unsigned(day.day()));
}
