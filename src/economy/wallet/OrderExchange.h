#pragma once

#include "engine/data/Json.h"

#include <string>

struct MarketOrder;

/// How the market's exchange for Vexos is spoken to, word for word. TokenPurchase and VexoTrade decide when.
namespace OrderExchange {

// The result is the question's id at TransactionHelper. An order that can't be written throws
// std::invalid_argument.

/// Pays it and takes the Vexo.
std::string Settle(const MarketOrder& order, const std::string& wallet);
/// Takes the player's own one back.
std::string Cancel(const MarketOrder& order, const std::string& wallet);

/// A new order over a Vexo, as the market's service takes it. `price` is in the smallest unit of WETH,
/// `nonce` the seller's next number.
Json MakeOrder(const std::string& vexoId, const std::string& price, std::int64_t nonce,
               const std::string& wallet);
/// The document that the seller signs for it.
Json MakeTypedData(const Json& order);

} // namespace OrderExchange
