#pragma once

#include "models/economy/ShopData.h"
#include "store/slices/SliceReducer.h"

/// What the game's own shop sells. Only the stored one fills it.
class ShopDataReducer final : public SliceReducer<ShopDataReducer, ShopData> {
public:
    static constexpr const char* key = "-shopItems.json";

private:
    Value Next(const Value& old, StoreAction&) override { return old; }
};
