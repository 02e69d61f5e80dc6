#pragma once

#include <string>

struct Date;

/// Formats date and time, such as "12/31/2026 14:05", in the style of the player's language. Uses the
/// device's time zone, or UTC if `isLocal` is false.
std::string FormatMoment(const Date& date, bool isLocal = true);
