#pragma once

#include "economy/shop/ShopCard.h"
#include "models/economy/ShopData.h"

/// An article of the publisher's store.
class StoreItemView : public ShopCard {
public:
    void Setup(const ShopItemOffer& article);
    const ShopItemOffer& GetData() const { return data; }

    /// Called by the layout.
    void OnClick() { onClick(this); }
    Event<StoreItemView*> onClick;

private:
    ShopItemOffer data;
};
