#pragma once

#include "models/economy/ShopData.h"
#include "store/slices/SliceReducer.h"

/// The offers of the game's own shop. No action changes this slice; it is only restored from its saved copy.
class ShopDataReducer final : public SliceReducer<ShopDataReducer, ShopData> {
public:
    static constexpr const char* key = "-shopItems.json";

private:
    Value Next(const Value& old, StoreAction&) override { return old; }
};
