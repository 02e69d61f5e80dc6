#pragma once

#include "models/economy/ShopData.h"
#include "store/slices/SliceReducer.h"

/// The booster that opens chests sooner
class ChestBoosterReducer final : public SliceReducer<ChestBoosterReducer, BoosterData> {
public:
    static constexpr const char* key = "-shopData.json"; // "-shopItems.json" belongs to ShopDataReducer

private:
    Value Next(const Value& old, StoreAction& action) override;
};
