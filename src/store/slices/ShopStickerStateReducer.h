#pragma once

#include "models/economy/ShopStickerListData.h"
#include "store/slices/SliceReducer.h"

/// The stickers for sale, and those that the player has
class ShopStickerStateReducer final : public SliceReducer<ShopStickerStateReducer, ShopStickerListData> {
public:
    static constexpr const char* key = "-shopStickerState.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
