#pragma once

#include <string>

struct Date;

/// "12/31/2026 14:05", the day as the player's language writes it, in the device's own time or in UTC.
std::string FormatMoment(const Date& date, bool isLocal = true);
