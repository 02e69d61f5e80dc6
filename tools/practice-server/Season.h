#pragma once

#include <boost/json/fwd.hpp>

class World;

namespace json = boost::json;

namespace Season {

/// A player's "score", the "best" one of the season, and the "tier" of the score.
json::object GetStanding(World& world, const json::object& player);

} // namespace Season
