#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>
#include <string_view>

namespace json = boost::json;

/// Counts what players do, for quests and daily limits.
namespace Diary {

/// Returns the player's record of the current day, which is emptied at midnight UTC.
json::object& Today(json::object& player);

/// Counts an event such as "wins" or "chests", in total and for today.
void Count(json::object& player, std::string_view what);

/// Adds to a number, which starts at 0 if it doesn't exist yet.
void Add(json::object& numbers, std::string_view name, std::int64_t amount);
std::int64_t Get(const json::object& numbers, std::string_view name);

} // namespace Diary
