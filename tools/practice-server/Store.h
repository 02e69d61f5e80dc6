#pragma once

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace json = boost::json;

/// The publisher's store, where items are paid in dollars on the chain. An order is open until a wallet pays
/// it or it expires.
namespace Store {

/// Throws if the order doesn't exist, has expired or was already paid.
const json::object& FindOrder(World& world, const std::string& id);

/// Marks the order as paid, and gives the recipient what was ordered.
void Deliver(World& world, const std::string& id);

} // namespace Store
