#pragma once

#include "engine/core/Callback.h"

#include <string>

struct MarketOrder;
struct ShopItemOffer;

/// Buys with the tokens of the player's wallet. One purchase at a time; he pays only what he has agreed to,
/// and is told whatever comes between. If the buyer's contract may not take that much yet, he is asked to
/// allow it instead, and that's the end: he buys again.
namespace TokenPurchase {

/// The player has agreed to the price and the quantity that stand in the article. When the store has others,
/// nothing is paid and `askAgain` gets the article with those, such as the very function that asks:
///
///     TokenPurchase::BuyArticle(article, recipientId, {this, &StoreView::AskToBuy});
void BuyArticle(const ShopItemOffer& article, const std::string& recipientId,
                Callback<const ShopItemOffer&> askAgain);

/// Asks first, with the price beside the balance. `onSent` gets the wallet's question id, for the statistics.
void BuyVexo(const std::string& vexoId, const MarketOrder& order, Callback<const std::string&> onSent = {});

} // namespace TokenPurchase
