#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// Short texts for times and names. Numbers alone are written by NumberText, moments by Date.
namespace FormatUtil {

/// The two largest units: "1d 1h", "1h 1m", "5m 0s", "45s"; ">30d" for more, nothing for none.
std::string FormatDuration(std::int64_t seconds);

/// "3 hours ago", in the player's language.
std::string FormatTimeAgo(std::int64_t seconds);

/// A count-down to the second: "01h 02m 05s".
std::string FormatClock(int seconds, bool isWide = false);

/// "0x0123..cdef01", for wallets. Short texts stay whole.
std::string ShortenAddress(std::string_view address);

/// Up to so many letters, with "..." after a text that was longer.
std::string Truncate(std::string_view text, std::size_t maxLength);

/// "level_2_up" for "Level2Up", "html_text" for "HTMLText": a key for the texts of a view.
std::string ToSnakeCase(std::string_view name);

} // namespace FormatUtil
