#pragma once

#include <string>

struct MarketOrder;

/// What the player does with Vexos in his wallet. Each asks him first, and TransactionHelper::onTransacted
/// calls when there is something new to see.
namespace VexoTrade {

/// Offers it on the market for so much WETH, once he has agreed to that.
void Sell(const std::string& vexoId, double price);
/// The player's own offer.
void TakeBack(const MarketOrder& order);

/// To the player's main wallet, if he wants that.
void Move(const std::string& vexoId);

} // namespace VexoTrade
