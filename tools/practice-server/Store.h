#pragma once

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace json = boost::json;

/// The maker's store: articles for dollars on the chain. An order waits until a wallet pays it.
namespace Store {

/// Refuses one that nobody made, that is too old or paid already.
const json::object& FindOrder(World& world, const std::string& id);

/// It is paid: the recipient gets what was ordered.
void Deliver(World& world, const std::string& id);

} // namespace Store
