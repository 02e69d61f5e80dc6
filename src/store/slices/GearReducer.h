#pragma once

#include "models/economy/GearsData.h"
#include "store/slices/SliceReducer.h"

/// The player's gears. The first page replaces the list.
class GearReducer final : public SliceReducer<GearReducer, GearsData> {
public:
    static constexpr const char* key = "-gear.json";

private:
    Value Next(const Value& old, StoreAction& action) override;

    static Value TakePage(const Value& old, const StoreAction& action);
    /// Handles the answer to an upgrade or a craft.
    static Value TakeNewGear(const Value& old, StoreAction& action);
};
