#pragma once

#include "models/economy/ShopData.h"
#include "store/slices/SliceReducer.h"

/// What the maker's store sells.
class StoreDataReducer final : public SliceReducer<StoreDataReducer, StoreData> {
public:
    static constexpr const char* key = "-storeData.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
