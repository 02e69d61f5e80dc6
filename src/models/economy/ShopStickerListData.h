#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "models/ResponseData.h"
#include "models/StickerData.h"

#include <memory>
#include <string>
#include <vector>

struct ShopStickerData : StickerData {
    int price = 0;
    std::string rarity;
    bool isOwned = false;
    /// The one that the player shows for its condition.
    bool isActive = false;
};

/// The stickers that the shop sells and those that the player has.
class ShopStickerListData : public ResponseData {
public:
    // Each fills one of the two lists. None when the text can't be read, or names a sticker twice.
    static std::shared_ptr<ShopStickerListData> FromShopJson(const Json& answer);
    static std::shared_ptr<ShopStickerListData> FromOwnedJson(const Json& answer);

    std::string_view GetName() const override { return "ShopStickerListData"; }

    // By StickerData::GetUuid
    OrderedMap<std::string, ShopStickerData> shopEntries;
    OrderedMap<std::string, ShopStickerData> ownedEntries;
    /// Of the owned ones.
    Date updatedAt;

    bool IsOutdated() const;
    /// What the player could still buy.
    std::vector<ShopStickerData> GetNotOwnedItems() const;
};
