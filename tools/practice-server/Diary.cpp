/*
 * Keeps event counts inside the player's JSON, in total and per day. No timer empties the daily
 * record: the first access on another day replaces it.
 */
#include "Diary.h"

#include "Dates.h"

#include <boost/json.hpp>

json::object& Diary::Today(json::object& player) {
    json::object& today = player.at("today").as_object();
    // Any other day number resets the record, even an earlier one set by a Dates::ScopedTime.
    if (today.at("day") != Dates::Today()) {
        today = {{"day", Dates::Today()},         {"counts", json::object()},
                 {"quests", json::array()},       // claimed ones
                 {"wheel", json::array()},        // slots that were won
                 {"guildPoints", json::object()}, // by source
                 {"gifts", json::object()}};      // by currency
    }
    return today;
}

void Diary::Count(json::object& player, std::string_view what) {
    Add(player.at("counts").as_object(), what, 1);
    Add(Today(player).at("counts").as_object(), what, 1);
}

void Diary::Add(json::object& numbers, std::string_view name, std::int64_t amount) {
    numbers[name] = Get(numbers, name) + amount;
}

std::int64_t Diary::Get(const json::object& numbers, std::string_view name) {
    const json::value* number = numbers.if_contains(name);
    // Only a missing number counts as 0; to_number throws for a member that isn't numeric.
    return number ? number->to_number<std::int64_t>() : 0;
}
