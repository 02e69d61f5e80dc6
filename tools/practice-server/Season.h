#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>

class World;

namespace json = boost::json;

namespace Season {

/// Changes the score after an arena battle. Victories add less near the highest score, and defeats cost less
/// below the starting score.
void UpdateScore(json::object& player, bool isWon);
/// Returns how much of a score is lost each midnight.
std::int64_t GetDailyDecay(std::int64_t score);

/// Returns the player's "score" and its "tier", and the season's "best" score and its "bestTier".
json::object GetStanding(World& world, const json::object& player);

/// Adds this many steps to each pass.
void AddPassSteps(World& world, int count);

} // namespace Season
