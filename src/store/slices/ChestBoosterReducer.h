#pragma once

#include "models/economy/ShopData.h"
#include "store/slices/SliceReducer.h"

/// What opens chests sooner.
class ChestBoosterReducer final : public SliceReducer<ChestBoosterReducer, BoosterData> {
public:
    static constexpr const char* key = "-shopData.json"; // the shop's own is "-shopItems.json"

private:
    Value Next(const Value& old, StoreAction& action) override;
};
