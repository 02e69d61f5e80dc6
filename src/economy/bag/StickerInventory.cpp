/*
 * Fills the sticker tab of the inventory from the shop's sticker data in the store. Read requests
 * both the shop's stickers and the owned ones and reports the outcome to EndReading, which calls
 * FillData. Later changes of that data call FillData directly.
 */
#include "economy/bag/StickerInventory.h"

#include "engine/core/Reflect.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "ui/framework/Follow.h"

REFLECT(StickerInventory, BasePage) {
    FIELDS(list, detailView);
    METHODS(OnRefresh);
}

void StickerInventory::OnFirstFrame() {
    Follow<ShopStickerListData>(this, &StickerInventory::FillData);
}

bool StickerInventory::IsOutdated() const {
    return GameServerAPI::Store()->GetShopStickers()->IsOutdated();
}

void StickerInventory::FillData() {
    std::vector<ShopStickerData> owned;
    // The map's key isn't needed here, since GetKey identifies a sticker by its own uuid.
    for (const auto& [id, sticker] : GameServerAPI::Store()->GetShopStickers()->ownedEntries)
        owned.push_back(sticker);
    ShowItems(std::move(owned));
}

void StickerInventory::Read() {
    GameServerAPI::DispatchList({this, [this](bool isRead) { EndReading(isRead); }},
                                {StoreActions::GetShopStickers(), StoreActions::GetOwnedStickers()});
}
