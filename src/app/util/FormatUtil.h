#pragma once

#include "engine/core/Math.h"
#include "engine/data/Date.h"

#include <cstdint>
#include <string>
#include <string_view>

/// Short texts for times and names, and values out of texts.
namespace FormatUtil {

/// The two largest units: "1d 1h", "1h 1m", "5m 0s", "45s"; ">30d" for more, nothing for none.
std::string FormatDuration(std::int64_t seconds);
/// A count-down to the second: "01h 02m 05s".
std::string FormatClock(int seconds, bool isWide = false);
/// "05" for 5.
std::string Pad2(int number);
/// When the day's quests and limits begin anew, in UTC.
Date NextMidnight(const Date& date);

/// Whether it may name a player or a wallet: "0x" and forty hexadecimal digits.
bool IsAddress(std::string_view text);
/// "0x0123..cdef01", for wallets. Short texts stay whole.
std::string ShortenAddress(std::string_view address);
/// Up to so many letters, with "..." after a text that was longer.
std::string Truncate(std::string_view text, std::size_t maxLength);
/// "level_2_up" for "Level2Up", "html_text" for "HTMLText": a key for the texts of a view.
std::string ToSnakeCase(std::string_view name);

/// 0 when the text is no whole number.
int ParseInt(std::string_view text);
/// Of "#RRGGBB" and the like; transparent black when the text is no colour.
Color ParseHtmlColor(std::string_view text);

} // namespace FormatUtil
