#pragma once

#include "engine/core/Task.h"
#include "models/economy/MarketOrder.h"

#include <optional>
#include <string>

/// What the player does with Vexos in his wallet. Each asks him first, and TransactionHelper::onTransacted
/// calls when there is something new to see.
namespace VexoTrade {

/// Offers it on the market for so much WETH, once he has agreed to that.
void Sell(const std::string& vexoId, double price);
/// The player's own offer.
void TakeBack(const MarketOrder& order);

/// To the player's main wallet, if he wants that.
void Move(const std::string& vexoId);

/// What the market says of a Vexo now. None when it doesn't answer; one that it doesn't know has no id.
Task<std::optional<VexoBrief>> FetchVexo(std::string vexoId);

} // namespace VexoTrade
