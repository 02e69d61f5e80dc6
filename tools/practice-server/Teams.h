#pragma once

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace json = boost::json;

/// The teams that players save.
namespace Teams {

/// Refuses an id that none of them has.
json::value& Find(json::array& teams, const std::string& id);

/// A team as clients get it. Refuses one that isn't three creatures that the player may use, or only marks
/// those that he may not; those of a free team may be anybody's.
json::object DescribeUsable(World& world, const std::string& player, const json::value& team);
json::object Describe(World& world, const std::string& player, const json::value& team);

} // namespace Teams
