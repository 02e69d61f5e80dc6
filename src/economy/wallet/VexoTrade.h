#pragma once

#include "engine/core/Task.h"
#include "models/economy/MarketOrder.h"

#include <optional>
#include <string>

/// Trades the Vexos in the player's wallet. The player has to confirm each step. Afterwards,
/// TransactionHelper::onTransacted tells screens to refresh.
namespace VexoTrade {

/// Offers the Vexo on the market. `price` is in WETH.
void Sell(const std::string& vexoId, double price);
/// Withdraws the player's own offer.
void TakeBack(const MarketOrder& order);

/// Moves the Vexo to the player's main wallet.
void Move(const std::string& vexoId);

/// Loads the market's current data about a Vexo. Returns nothing if the market doesn't respond. If it doesn't
/// know the Vexo, the result has no ID.
Task<std::optional<VexoBrief>> FetchVexo(std::string vexoId);

} // namespace VexoTrade
