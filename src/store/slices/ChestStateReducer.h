/*
 * Declares the chest slice, whose next value is computed from the old list and one action.
 */
#pragma once

#include "models/economy/ChestListData.h"
#include "store/slices/SliceReducer.h"

/// The player's chests
class ChestStateReducer final : public SliceReducer<ChestStateReducer, ChestListData> {
public:
    static constexpr const char* key = "-chestState.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
