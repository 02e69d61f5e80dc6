#pragma once

#include "models/economy/ShopData.h"
#include "store/slices/SliceReducer.h"

/// Slice 42: what opens chests sooner.
class ChestBoosterReducer final : public SliceReducer<ChestBoosterReducer, BoosterData> {
public:
    static constexpr const char* key = "-shopData.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
