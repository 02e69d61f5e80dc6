/*
 * Splits a moment into calendar fields, in local time or UTC, and joins the day with a 24-hour
 * clock.
 */
#include "localization/FormatMoment.h"

#include "engine/data/Date.h"
#include "localization/LocalizationManager.h"

#include <fmt/format.h>

#include <ctime>

std::string FormatMoment(const Date& date, bool isLocal) {
    const std::time_t seconds = date.Seconds();
    const std::tm time = isLocal ? *std::localtime(&seconds) : *std::gmtime(&seconds);
    // tm counts years from 1900 and months from 0: December 2026 arrives as 126 and 11.
    const Date day = Date::Of(time.tm_year + 1900, time.tm_mon + 1, time.tm_mday);
    return fmt::format("{} {}:{:02}", day.ToShortText(LocalizationManager::CurrentLocale()), time.tm_hour,
                       time.tm_min);
}
