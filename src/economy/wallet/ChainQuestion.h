#pragma once

#include "app/chain/ChainContracts.h"
#include "engine/core/Task.h"
#include "engine/data/WideInt.h"
#include "store/StoreAction.h"

#include <optional>
#include <string>

/// Requests to the blockchain, for numbers such as an allowance or a transaction count, and for the balances
/// of wallets. GatewayConfig creates them.
namespace ChainQuestion {

/// Returns nothing and logs the reason if the request is refused, or gets no response within 15 seconds.
Task<std::optional<WideInt>> Ask(ActionPtr question);

/// The same for requests that the player waits for: if one fails, a toast tells them.
Task<std::optional<WideInt>> AskOrShowError(ActionPtr question);

/// The balances of a wallet. Returns nothing and logs the reason if they can't be loaded.
Task<std::optional<RpcItemsResult>> ReadBalances(std::string wallet);

/// Whether it's safe to send something to this wallet. A wallet that has never sent a transaction may not
/// belong to anybody; a toast tells the player.
Task<bool> MayReceive(std::string wallet);

} // namespace ChainQuestion
