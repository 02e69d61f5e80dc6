#pragma once

#include "engine/core/Math.h"
#include "engine/data/Date.h"

#include <cstdint>
#include <string>
#include <string_view>

/// Formats times and names as short texts, and parses values.
namespace FormatUtil {

/// Formats a duration with its two largest units: "1d 1h", "1h 1m", "5m 0s", "45s". Returns ">30d" from 31
/// days on, and an empty text for less than a second.
std::string FormatDuration(std::int64_t seconds);
/// Formats a countdown: "01h 02m 05s", or with two spaces between the units if `isWide` is true.
std::string FormatClock(int seconds, bool isWide = false);
/// "05" for 5.
std::string Pad2(int number);
/// The next midnight in UTC, when daily quests and limits are reset.
Date NextMidnight(const Date& date);

/// Whether the text has the form of a player's id or a wallet's address: "0x" and 40 hex digits.
bool IsAddress(std::string_view text);
/// Shortens a wallet's address to "0x0123..cdef01". Short texts stay as they are.
std::string ShortenAddress(std::string_view address);
/// Cuts a text that is longer than `maxLength` characters, and appends "...".
std::string Truncate(std::string_view text, std::size_t maxLength);
/// Converts "Level2Up" to "level_2_up" and "HTMLText" to "html_text", for the text keys of a view.
std::string ToSnakeCase(std::string_view name);

/// Returns 0 if the text isn't an integer.
int ParseInt(std::string_view text);
/// Parses "#RRGGBB" and the like; transparent black if the text isn't a colour.
Color ParseHtmlColor(std::string_view text);

} // namespace FormatUtil
