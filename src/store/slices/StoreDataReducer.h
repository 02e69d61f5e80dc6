/*
 * Binds StoreData to a key whose leading "-" makes StoredSlices::NameOf give each environment
 * profile its own slice.
 */
#pragma once

#include "models/economy/ShopData.h"
#include "store/slices/SliceReducer.h"

/// The offers of the online store
class StoreDataReducer final : public SliceReducer<StoreDataReducer, StoreData> {
public:
    static constexpr const char* key = "-storeData.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
