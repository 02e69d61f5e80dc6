/*
 * Builds short texts for durations, countdowns, addresses and names, and reads integers and
 * colours with a fallback for unreadable ones. Durations are split by whole-number division with
 * the unit lengths below, which are in seconds. FormatDuration drops what is smaller than its
 * second unit, whereas FormatClock carries the remainder down to the seconds.
 */
#include "app/util/FormatUtil.h"

#include "engine/core/Colors.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"

#include <fmt/format.h>

namespace FormatUtil {

namespace {

constexpr int minute = 60;
constexpr int hour = 60 * minute;
constexpr int day = 24 * hour;

} // namespace

std::string FormatDuration(std::int64_t seconds) {
    if (seconds < 1) return "";
    if (seconds >= 31 * day) return ">30d";
    // For 3661 seconds, the hours are 3661 / 3600 = 1 and the minutes are 61 / 60 = 1, so the text
    // is "1h 1m" and the last second is dropped. 7200 gives just "2h".
    const auto formatUnits = [seconds](int large, char largeName, int small, char smallName) {
        const std::int64_t largeCount = seconds / large;
        const std::int64_t smallCount = seconds % large / small;
        std::string text = fmt::format("{}{}", largeCount, largeName);
        // Zero seconds are shown, but zero hours or minutes aren't.
        if (smallCount > 0 || smallName == 's') text += fmt::format(" {}{}", smallCount, smallName);
        return text;
    };
    // The largest unit has to be tested first, since a day also passes the tests for hours and
    // minutes.
    if (seconds >= day) return formatUnits(day, 'd', hour, 'h');
    if (seconds >= hour) return formatUnits(hour, 'h', minute, 'm');
    if (seconds >= minute) return formatUnits(minute, 'm', 1, 's');
    return fmt::format("{}s", seconds);
}

std::string FormatClock(int seconds, bool isWide) {
    std::string text;
    for (const auto& [length, name] : {std::pair(day, 'd'), {hour, 'h'}, {minute, 'm'}}) {
        // Units that don't fit are left out, even between others: 3605 gives "01h 05s". The
        // seconds are added in any case, so 0 gives "00s".
        if (seconds < length) continue;
        text += Pad2(seconds / length) + name + (isWide ? "  " : " ");
        seconds %= length;
    }
    return text + Pad2(seconds) + "s";
}

std::string Pad2(int number) {
    return NumberText::Pad(number, 2);
}

Date NextMidnight(const Date& date) {
    return date.NextDay();
}

bool IsAddress(std::string_view text) {
    return text.size() == 42 && text.starts_with("0x") &&
           text.find_first_not_of("0123456789abcdefABCDEF", 2) == text.npos;
}

std::string ShortenAddress(std::string_view address) {
    // The short form has 6 + 2 + 6 = 14 characters, so a text of up to 14 wouldn't get any
    // shorter.
    if (address.size() < 15) return std::string(address);
    return fmt::format("{}..{}", address.substr(0, 6), address.substr(address.size() - 6));
}

std::string Truncate(std::string_view text, std::size_t maxLength) {
    // Lengths are in UTF-16 units, so an emoji may count as two. The dots come on top of
    // `maxLength`: "abcdef" with 4 becomes "abcd...".
    if (Letters::Utf16Length(text) <= maxLength) return std::string(text);
    return fmt::format("{}...", Letters::Utf16Substring(text, 0, maxLength));
}

std::string ToSnakeCase(std::string_view name) {
    const auto isCapital = [](char letter) { return letter >= 'A' && letter <= 'Z'; };
    const auto isDigit = [](char letter) { return letter >= '0' && letter <= '9'; };
    // Digits count as capitals: Level2Up becomes level_2_up.
    enum { Start, Small, Capital, NewWord } previous = Start;
    std::string key;
    for (std::size_t i = 0; i < name.size(); ++i) {
        const char letter = name[i];
        const char next = i + 1 < name.size() ? name[i + 1] : '_'; // the name's end also ends a word
        if (letter == ' ') {
            // A space is just remembered, and the next letter writes the underscore. Several
            // spaces thus give one, and those at the start or end give none.
            if (previous != Start) previous = NewWord;
        } else if (letter == '_') {
            key += letter;
            // Start keeps the next capital from adding a second underscore: Max_HP becomes max_hp.
            previous = Start;
        } else if (isCapital(letter) || isDigit(letter)) {
            // The last of several capitals starts a new word: HTMLText becomes html_text.
            const bool isLastCapital = previous == Capital && next != '_' && !isCapital(next);
            if (previous == Small || previous == NewWord || isLastCapital) key += '_';
            key += isCapital(letter) ? static_cast<char>(letter - 'A' + 'a') : letter;
            previous = Capital;
        } else {
            if (previous == NewWord) key += '_';
            key += letter;
            previous = Small;
        }
    }
    return key;
}

int ParseInt(std::string_view text) {
    return NumberText::Parse<std::int32_t>(text).value_or(0);
}

Color ParseHtmlColor(std::string_view text) {
    // This value is what remains if Read can't parse the text.
    Color color = {0, 0, 0, 0};
    Colors::Read(text, color);
    return color;
}

} // namespace FormatUtil
