#pragma once

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace json = boost::json;

namespace Market {

/// The market's share of each price, in hundredths of a percent.
constexpr int feeBasisPoints = 425;

/// Returns the order that offers a creature for sale; null if there is none.
json::value GetOrder(World& world, const json::object& creature);
/// Returns the order for the creature with this id. Throws if it isn't for sale.
json::object FindOffer(World& world, const std::string& id);
/// Withdraws the creature from sale.
void RemoveOrder(World& world, const std::string& id);

/// Encodes an order for contracts, in hexadecimal digits.
std::string EncodeOrder(World& world, const json::object& order);

/// Signs a document that offers a creature for sale. Throws if the market wouldn't accept it.
std::string SignOrder(World& world, const std::string& wallet, const std::string& document);

} // namespace Market
