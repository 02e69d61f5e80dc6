#pragma once

#include "economy/shop/ShopCard.h"
#include "models/economy/ShopData.h"

/// An item of the game's own shop. No server sells any yet.
class ShopItemView : public ShopCard {
public:
    void Setup(const ShopItem& item);
    /// Asks the player to confirm the purchase. Called by the layout.
    void OnClick();

    Event<ShopItemView*> onClick;

private:
    ShopItem data;
};
