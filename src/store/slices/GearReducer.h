#pragma once

#include "models/economy/GearsData.h"
#include "store/slices/SliceReducer.h"

/// The player's gears. The first page begins the list anew.
class GearReducer final : public SliceReducer<GearReducer, GearsData> {
public:
    static constexpr const char* key = "-gear.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
