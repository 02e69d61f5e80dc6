#pragma once

#include "engine/core/Callback.h"

#include <string>

struct MarketOrder;
struct ShopItemOffer;

/// Buys with tokens from the player's wallet, one purchase at a time. Players pay only what they agreed to,
/// and are told if anything gets in the way. If the store's or market's contract may not take that much yet,
/// they are asked to allow it and then have to buy again.
namespace TokenPurchase {

/// Buys the article at the price and quantity that the player has agreed to. If the store has changed them,
/// nothing is paid, and `askAgain` gets the changed article. It has to ask the player again, for example:
///
///     TokenPurchase::BuyArticle(article, recipientId, {this, &StoreView::AskToBuy});
void BuyArticle(const ShopItemOffer& article, const std::string& recipientId,
                Callback<const ShopItemOffer&> askAgain);

/// Asks the player first, with the price and the balance. `onSent` gets the request's ID, for analytics.
void BuyVexo(const std::string& vexoId, const MarketOrder& order, Callback<const std::string&> onSent = {});

} // namespace TokenPurchase
