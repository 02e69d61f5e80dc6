#pragma once

#include "engine/data/Json.h"

#include <string>

struct MarketOrder;

/// Creates the calls and documents for the market's exchange contract. TokenPurchase and VexoTrade decide
/// when to use them.
namespace OrderExchange {

// These return the ID of the request to the wallet; see TransactionHelper. They throw std::invalid_argument
// if the order can't be encoded.

/// Pays the price and transfers the Vexo to `wallet`.
std::string Settle(const MarketOrder& order, const std::string& wallet);
/// Withdraws the player's own offer.
std::string Cancel(const MarketOrder& order, const std::string& wallet);

/// Creates an order that offers a Vexo, in the market's format. `price` is in the smallest unit of WETH.
/// `nonce` is the seller's next order number.
Json MakeOrder(const std::string& vexoId, const std::string& price, std::int64_t nonce,
               const std::string& wallet);
/// The document that the seller signs to confirm the order.
Json MakeTypedData(const Json& order);

} // namespace OrderExchange
