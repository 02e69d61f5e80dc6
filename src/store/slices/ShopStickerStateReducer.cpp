/*
 * Holds the stickers for sale and the owned ones, which come from two separate requests. Each
 * answer replaces its own half and takes the other from the old value, while buying and activating
 * edit a copy without waiting for a reload.
 */
#include "store/slices/ShopStickerStateReducer.h"

SLICE(ShopStickerStateReducer, GetShopStickers);

static void Buy(ShopStickerListData& stickers, const StoreAction& action) {
    const StickerData wanted{action.Get<std::string>("name"), action.Get<std::string>("condition")};
    const ShopStickerData* sold = stickers.shopEntries.Find(wanted.GetUuid());
    // Nothing is added if the sticker isn't for sale or is already owned. Buying an owned one
    // again would otherwise switch it off if it is active.
    if (!sold || stickers.ownedEntries.Contains(wanted.GetUuid())) return;
    ShopStickerData bought = *sold;
    bought.isOwned = true;
    bought.isActive = false;
    stickers.ownedEntries[wanted.GetUuid()] = std::move(bought);
}

ShopStickerStateReducer::Value ShopStickerStateReducer::Next(const Value& old, StoreAction& action) {
    std::shared_ptr<ShopStickerListData> next;
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::GetShopStickers:
        next = ShopStickerListData::FromShopJson(action.answer);
        if (!next) return old;
        next->ownedEntries = old->ownedEntries;
        return next; // without `updatedAt`, so the owned stickers have to be reloaded
    case StoreActionType::GetOwnedStickers:
        next = ShopStickerListData::FromOwnedJson(action.answer);
        if (!next) return old;
        next->shopEntries = old->shopEntries;
        break;
    case StoreActionType::BuySticker:
        next = std::make_shared<ShopStickerListData>(*old);
        Buy(*next, action);
        break;
    case StoreActionType::ActiveSticker:
    case StoreActionType::DeactiveSticker: {
        const auto condition = action.Get<std::string>("condition");
        const auto activeName = action.Get<std::string>("name");
        next = std::make_shared<ShopStickerListData>(*old);
        // With A active and B owned for the same condition, naming B turns A off and B on.
        // Stickers for other conditions keep their state.
        for (auto& [id, sticker] : next->ownedEntries) {
            // Only one sticker for each condition is active. To deactivate it, the action has an empty name,
            // which matches none.
            if (sticker.condition == condition) sticker.isActive = sticker.name == activeName;
        }
        break;
    }
    default:
        return old;
    }
    next->updatedAt = Date::Now();
    return next;
}
