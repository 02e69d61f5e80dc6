#pragma once

#include <boost/json/fwd.hpp>

class World;

namespace json = boost::json;

namespace Market {

/// What a creature is sold by; null when it isn't for sale.
json::value GetOrder(World& world, const json::object& creature);

} // namespace Market
