#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>

class World;

namespace json = boost::json;

namespace Season {

/// An arena battle moves the score. The higher it is, the less a victory adds, and the lower it is, the less
/// a defeat takes.
void UpdateScore(json::object& player, bool isWon);
/// What fades of a score at midnight.
std::int64_t GetDailyDecay(std::int64_t score);

/// A player's "score", the "best" one of the season, and the "tier" of the score.
json::object GetStanding(World& world, const json::object& player);

/// Both passes have so many more.
void AddPassSteps(World& world, int count);

} // namespace Season
