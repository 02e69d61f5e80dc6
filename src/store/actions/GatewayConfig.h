#pragma once

#include "engine/data/Json.h"
#include "store/StoreAction.h"

#include <string>

/// Makes the few requests that go to the maker's gateway to the chain and to its market instead of the game's
/// servers. Who asks reads their answers; of a search, the store keeps the genes.
namespace GatewayConfig {

ActionPtr GetTransactionCount(const std::string& address);
ActionPtr IsApprovedForAll(const std::string& owner, const std::string& spender, const std::string& contract);
ActionPtr GetAllowance(const std::string& owner, const std::string& spender,
                       const std::string& tokenContract);
ActionPtr GetTotalClaimed(const std::string& user, const std::string& token, const std::string& contract);
/// The number of the next order of a seller.
ActionPtr GetMakerNonce(const std::string& address);
/// What the wallet holds of the game's tokens.
ActionPtr GetAccountContracts(const std::string& address);

/// Creatures for sale. The criteria are a GraphQL object, such as {classes: [Beast]}. Throws
/// std::invalid_argument for one that doesn't end where it should, since it becomes a part of the query.
ActionPtr QueryMarketplace(const std::string& criteria, int from, int size);
ActionPtr CreateOrder(const std::string& signature, const Json& order);

ActionPtr GetExchangeRates();

} // namespace GatewayConfig
