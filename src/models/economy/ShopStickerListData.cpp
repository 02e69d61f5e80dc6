/*
 * Reads the shop's stickers and the player's own from responses of the same format. Each response
 * yields a new object with just one of its two lists filled, so the lists must be brought together
 * in one object before GetNotOwnedItems can compare them. Reading leaves updatedAt unset.
 */
#include "models/economy/ShopStickerListData.h"

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "models/StateModel.h"

/// The server's response for either list.
struct ListStickerResponse {
    std::vector<ShopStickerData> items;
};

REFLECT(ShopStickerData, StickerData) {
    FIELDS(price, rarity, isOwned, isActive);
}
REFLECT(ListStickerResponse) {
    FIELDS(items);
}
REFLECT(ShopStickerListData) {
    FIELDS(shopEntries, ownedEntries, updatedAt);
}

static std::shared_ptr<ShopStickerListData> Read(const Json& answer, bool isOwned) {
    const auto response = JsonRecord::Read<ListStickerResponse>(answer);
    if (!response) return nullptr;
    const auto list = std::make_shared<ShopStickerListData>();
    auto& entries = isOwned ? list->ownedEntries : list->shopEntries;
    for (const ShopStickerData& sticker : response->items) {
        const std::string id = sticker.GetUuid();
        // This must come before the assignment, which would replace the first entry unnoticed.
        if (entries.Contains(id)) return nullptr; // listed twice, so the answer is invalid
        entries[id] = sticker;
        // The list that was asked for decides this, whatever the response says about the sticker.
        entries[id].isOwned = isOwned;
    }
    return list;
}

std::shared_ptr<ShopStickerListData> ShopStickerListData::FromShopJson(const Json& answer) {
    return Read(answer, false);
}
std::shared_ptr<ShopStickerListData> ShopStickerListData::FromOwnedJson(const Json& answer) {
    return Read(answer, true);
}

bool ShopStickerListData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 20);
}

std::vector<ShopStickerData> ShopStickerListData::GetNotOwnedItems() const {
    std::vector<ShopStickerData> items;
    for (const auto& [id, sticker] : shopEntries) {
        // Ownership is judged by the uuid in ownedEntries, since isOwned is false for everything
        // read from the shop's response.
        if (!ownedEntries.Contains(id)) items.push_back(sticker);
    }
    return items;
}
