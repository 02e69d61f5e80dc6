#pragma once

#include "app/chain/ChainContracts.h"
#include "engine/core/Task.h"
#include "engine/data/WideInt.h"
#include "store/StoreAction.h"

#include <optional>
#include <string>

/// Questions of GatewayConfig that the chain answers with a number, such as an allowance or a count, and what
/// wallets hold.
namespace ChainQuestion {

/// None, and the log says why, when the chain refuses or is silent for 15 seconds.
Task<std::optional<WideInt>> Ask(ActionPtr question);

/// The same for what the player waits for: he is told when there is no answer.
Task<std::optional<WideInt>> AskOrShowError(ActionPtr question);

/// What a wallet holds; none, and the log says why, while it can't be read.
Task<std::optional<RpcItemsResult>> ReadBalances(std::string wallet);

/// Whether something may be sent to this wallet. One that never sent anything itself may be nobody's; the
/// player is told so.
Task<bool> MayReceive(std::string wallet);

} // namespace ChainQuestion
