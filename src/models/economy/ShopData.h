#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/economy/CurrencyAmount.h"

#include <optional>
#include <string>
#include <vector>

/// An item of the game's own shop.
struct ShopItem {
    std::string id;
    std::string name;
    std::string description;
    int amount = 0;
    CurrencyAmount price;
    // During a special offer
    int offerAmount = 0;
    std::optional<CurrencyAmount> offerPrice;
    std::string offerText1;
    std::string offerText2;
};

class ShopData : public ResponseData {
public:
    std::string_view GetName() const override { return "ShopData"; }

    /// By category.
    OrderedMap<std::string, std::vector<ShopItem>> items;
    Date updatedAt;
};

/// The booster, with which chests open sooner.
class BoosterData : public ResponseData {
public:
    std::string_view GetName() const override { return "BoosterData"; }

    Date validUntil;
    CurrencyAmount price{"gem", 10};
    Date updatedAt;

    bool IsOutdated() const;
};

/// An item of the publisher's store, which is sold for real money.
struct ShopItemOffer {
    struct ItemInfo {
        std::string sku;
        std::string type;
        std::string name;
        int quantity = 0;
        std::string description;
        double price = 0;
    };
    struct OfferInfo {
        double bonus = 0; ///< extra quantity, as a share of the normal one
        int quantityLeft = 0;
    };

    ItemInfo item;
    std::optional<OfferInfo> offer;

    bool HasOfferLeft() const { return offer && offer->quantityLeft > 0; }
    int TotalQuantity() const;
    /// Empty if there is no offer.
    std::string BonusText() const;
    std::string GetIconTag() const { return item.type + "_" + item.sku; }
};

class StoreData : public ResponseData {
public:
    std::string_view GetName() const override { return "StoreData"; }

    std::vector<ShopItemOffer> items;
    std::string recipientId; ///< the player for whom these offers are
    Date updatedAt;

    bool IsOutdated() const;
};

/// The player's lottery tickets, and the number of all players' tickets.
struct LotteryTickets {
    std::vector<int> numbers;
    int totalTickets = 0;
};
