/*
 * Binds TowersData to a slice of its own, in which Next handles the list and the details of single
 * towers.
 */
#pragma once

#include "models/modes/TowersData.h"
#include "store/slices/SliceReducer.h"

class TowersStateReducer final : public SliceReducer<TowersStateReducer, TowersData> {
public:
    static constexpr const char* key = "-towersState.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
