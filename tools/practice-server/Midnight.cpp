#include "Midnight.h"

#include "Dates.h"
#include "World.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <algorithm>

namespace {

constexpr std::int64_t secondsPerDay = 86400;

constexpr void (*topics[])(World& world) = {&Midnight::ChangeRanks,       &Midnight::ChangeSeason,
                                            &Midnight::ChangeGuilds,      &Midnight::TalkInGuilds,
                                            &Midnight::ChangeTournaments, &Midnight::ChangeMiniTournament,
                                            &Midnight::ChangeTowers,      &Midnight::ChangeBrackets,
                                            &Midnight::AuditWithdrawals,  &Midnight::DeleteOldMails};
constexpr const char* documents[] = {"players", "season",   "guilds",  "tournaments",
                                     "towers",  "brackets", "calendar"};

/// Moves all times inside the value by this many days.
void MoveTimes(json::value& value, std::int64_t days) {
    if (value.is_object()) {
        for (auto& [key, member] : value.get_object()) MoveTimes(member, days);
    } else if (value.is_array()) {
        for (json::value& one : value.get_array()) MoveTimes(one, days);
    } else if (value.is_string()) {
        const std::time_t time = Dates::Parse(value.get_string());
        const bool isTime = Dates::Format(time) == value.get_string();
        if (isTime) value = Dates::Format(time + days * secondsPerDay);
    }
}

/// For worlds of older servers, which didn't save the day of the last changes. Returns the day before anybody
/// last played, so that finished events restart.
std::int64_t FindLastDay(World& world) {
    std::int64_t latest = 0;
    for (const auto& [id, player] : world["players"])
        latest = std::max(latest, player.at("today").at("day").as_int64());
    return latest > 0 ? latest - 1 : Dates::Today();
}

void RunTopics(World& world) {
    for (const auto topic : topics) {
        try {
            topic(world);
        } catch (const std::exception& error) { // the others must still run
            fmt::print(stderr, "Daily change failed: {}\n", error.what());
        }
    }
}

} // namespace

void Midnight::CatchUp(World& world) {
    json::value& day = world["calendar"].at("day");
    const std::int64_t today = Dates::Today();
    const std::int64_t ahead = day.as_int64() - today;
    // If the clock was set back by some hours, the changes of the next midnight were already applied.
    if (ahead == 0 || ahead == 1) return;
    if (ahead > 1) {
        // The clock was set back by days. The changes up to today were already applied, so only the times
        // have to follow the clock. Otherwise nothing would change until it reaches that day again.
        for (const char* document : documents) {
            for (auto& [key, value] : world[document]) MoveTimes(value, -ahead);
        }
    } else {
        const bool isDayKnown = day != 0; // it isn't in new worlds, and in those of older servers
        const std::int64_t last = isDayKnown ? day.as_int64() : FindLastDay(world);
        constexpr std::int64_t mostDays = 400; // earlier days would make no visible difference
        for (std::int64_t next = std::max(last + 1, today - mostDays); next <= today; ++next) {
            const Dates::ScopedTime midnight(next * secondsPerDay);
            RunTopics(world);
        }
    }
    day = today;
    for (const char* document : documents) world.Keep(document);
}

bool Midnight::RestartIfOver(json::object& event, const char* start, const char* end, int days) {
    const std::time_t from = Dates::Parse(event.at(start).as_string());
    const std::time_t until = Dates::Parse(event.at(end).as_string());
    const std::int64_t secondsLeft = Dates::SecondsUntil(event.at(end).as_string());
    if (secondsLeft > 0) {
        // An event that ends during this day lasts until the next midnight.
        if (secondsLeft < secondsPerDay) event.at(end) = Dates::FromNow(secondsPerDay);
        return false;
    }
    event.at(start) = Dates::FromNow(days * secondsPerDay); // after a pause of `days`
    const std::int64_t duration = (until - from) / secondsPerDay;
    event.at(end) = Dates::FromNow((days + duration) * secondsPerDay);
    return true;
}

bool Midnight::CanSignIn(World& world, std::string_view player) {
    return std::ranges::any_of(world["accounts"].at("accounts").as_array(), [&](const json::value& account) {
        return account.at("player") == json::value(player);
    });
}
