#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/economy/CurrencyAmount.h"

#include <optional>
#include <string>
#include <vector>

/// Something that the game's own shop sells.
struct ShopItem {
    std::string id;
    std::string name;
    std::string description;
    int amount = 0;
    CurrencyAmount price;
    // While it is on offer.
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

/// What opens chests sooner.
class BoosterData : public ResponseData {
public:
    std::string_view GetName() const override { return "BoosterData"; }

    Date validUntil;
    CurrencyAmount price{"gem", 10};
    Date updatedAt;

    bool IsOutdated() const;
};

/// Something that the maker's store sells for real money.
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
        double bonus = 0; ///< The share that comes on top.
        int quantityLeft = 0;
    };

    ItemInfo item;
    std::optional<OfferInfo> offer;

    bool HasOfferLeft() const { return offer && offer->quantityLeft > 0; }
    int TotalQuantity() const;
    /// Empty without an offer.
    std::string BonusText() const;
    std::string GetIconTag() const { return item.type + "_" + item.sku; }
};

class StoreData : public ResponseData {
public:
    std::string_view GetName() const override { return "StoreData"; }

    std::vector<ShopItemOffer> items;
    std::string recipientId; ///< Whose offers they are.
    Date updatedAt;

    bool IsOutdated() const;
};

/// The player's tickets, and how many there are in all.
struct LotteryTickets {
    std::vector<int> numbers;
    int totalTickets = 0;
};
