/*
 * Picks the largest unit that fits into a span of seconds, and the singular or plural text for it.
 */
#include "localization/FormatTimeAgo.h"

#include "config/TextKeys.h"
#include "localization/LocalizationManager.h"

#include <tuple>

static constexpr int minute = 60;
static constexpr int hour = 60 * minute;
static constexpr int day = 24 * hour;

std::string FormatTimeAgo(std::int64_t seconds) {
    using namespace TextKeys::TimeAgo;
    // The first unit that fits at least once returns, so longer ones come first: 7200 seconds hold
    // 0 days, then 2 hours.
    for (const auto& [length, one, several] : {std::tuple(day, TimeAgo1Day, TimeAgoDays),
                                               {hour, TimeAgo1Hour, TimeAgoHours},
                                               {minute, TimeAgo1Minute, TimeAgoMinutes},
                                               {1, TimeAgo1Second, TimeAgoSeconds}}) {
        // Drops the remainder: 119 seconds are 1 minute.
        const std::int64_t number = seconds / length;
        if (number > 1) return LocalizationManager::GetLocalization(several, {number});
        if (number == 1) return LocalizationManager::GetLocalization(one, {number});
    }
    // Zero and negative spans match no unit and get here.
    return LocalizationManager::GetLocalization(TimeAgo1Second);
}
