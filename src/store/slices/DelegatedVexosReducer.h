#pragma once

#include "models/creatures/ItemListState.h"
#include "store/slices/SliceReducer.h"

/// The creatures that others lent to the player. The first page begins the list anew.
class DelegatedVexosReducer final : public SliceReducer<DelegatedVexosReducer, ItemListState> {
public:
    static constexpr const char* key = "-delegatedVexos.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
