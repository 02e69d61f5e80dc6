#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>
#include <string_view>

namespace json = boost::json;

/// What players have done, for quests and for all that is allowed so many times a day.
namespace Diary {

/// What is noted here is forgotten at midnight in UTC.
json::object& Today(json::object& player);

/// Counts "wins", "chests" and so on, in all and today.
void Count(json::object& player, std::string_view what);

/// Adds to a number that may not be there yet.
void Add(json::object& numbers, std::string_view name, std::int64_t amount);
std::int64_t Get(const json::object& numbers, std::string_view name);

} // namespace Diary
