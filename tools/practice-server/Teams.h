#pragma once

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace json = boost::json;

/// The teams that players save.
namespace Teams {

/// Throws if no team has this id.
json::value& Find(json::array& teams, const std::string& id);

/// Returns a team in the format of responses. Throws unless it has three creatures that the player may use;
/// those of a borrowed free team may belong to anybody.
json::object DescribeUsable(World& world, const std::string& player, const json::value& team);
/// Does the same, but only marks the creatures that the player may not use.
json::object Describe(World& world, const std::string& player, const json::value& team);

} // namespace Teams
