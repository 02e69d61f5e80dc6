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
    /// Whether the player has chosen this sticker, among those with the same condition.
    bool isActive = false;
};

/// The stickers that the shop sells and those that the player has.
class ShopStickerListData : public ResponseData {
public:
    // Each fills one of the two lists. Null if the response can't be read or lists a sticker twice.
    static std::shared_ptr<ShopStickerListData> FromShopJson(const Json& answer);
    static std::shared_ptr<ShopStickerListData> FromOwnedJson(const Json& answer);

    std::string_view GetName() const override { return "ShopStickerListData"; }

    // By StickerData::GetUuid
    OrderedMap<std::string, ShopStickerData> shopEntries;
    OrderedMap<std::string, ShopStickerData> ownedEntries;
    /// When the player's own stickers were loaded.
    Date updatedAt;

    bool IsOutdated() const;
    /// The stickers that the player can still buy.
    std::vector<ShopStickerData> GetNotOwnedItems() const;
};
