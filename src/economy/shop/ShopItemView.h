#pragma once

#include "economy/shop/ShopCard.h"
#include "models/economy/ShopData.h"

/// Something of the game's own shop. No server sells any yet.
class ShopItemView : public ShopCard {
public:
    void Setup(const ShopItem& item);
    /// For the layout: asks whether to buy it.
    void OnClick();

    Event<ShopItemView*> onClick;

private:
    ShopItem data;
};
