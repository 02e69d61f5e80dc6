#pragma once

#include "engine/data/Json.h"
#include "store/StoreAction.h"

#include <string>

/// Creates the few requests that don't go to the game's servers, but to the blockchain gateway, the
/// marketplace and the exchange rate service. Callers read the answers themselves. The store only keeps the
/// genes of creatures that a search finds.
namespace GatewayConfig {

ActionPtr GetTransactionCount(const std::string& address);
ActionPtr IsApprovedForAll(const std::string& owner, const std::string& spender, const std::string& contract);
ActionPtr GetAllowance(const std::string& owner, const std::string& spender,
                       const std::string& tokenContract);
ActionPtr GetTotalClaimed(const std::string& user, const std::string& token, const std::string& contract);
/// Loads the nonce for the seller's next order.
ActionPtr GetMakerNonce(const std::string& address);
/// Loads the wallet's balances of the game's tokens.
ActionPtr GetAccountContracts(const std::string& address);

/// Searches for creatures that are for sale. `criteria` is a GraphQL object, such as {classes: [Beast]}. It
/// is inserted into the query, so this throws std::invalid_argument if it isn't a single value.
ActionPtr QueryMarketplace(const std::string& criteria, int from, int size);
ActionPtr CreateOrder(const std::string& signature, const Json& order);

ActionPtr GetExchangeRates();

} // namespace GatewayConfig
