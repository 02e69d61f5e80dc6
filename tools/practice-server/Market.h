#pragma once

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace json = boost::json;

namespace Market {

/// The market's share of a price, in hundredths of a percent.
constexpr int feeBasisPoints = 425;

/// What a creature is sold by; null when it isn't for sale.
json::value GetOrder(World& world, const json::object& creature);
/// The same by the creature's id; refuses when there is none.
json::object FindOffer(World& world, const std::string& id);
/// The creature isn't for sale any more.
void RemoveOrder(World& world, const std::string& id);

/// An order as contracts read it, in hexadecimal digits.
std::string EncodeOrder(World& world, const json::object& order);

/// What a wallet signs to sell a creature. Refuses a document that the market wouldn't take.
std::string SignOrder(World& world, const std::string& wallet, const std::string& document);

} // namespace Market
