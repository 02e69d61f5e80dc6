#pragma once

#include "models/creatures/ItemListState.h"
#include "store/slices/SliceReducer.h"

/// The creatures that others have lent to the player. The first page replaces the list.
class DelegatedVexosReducer final : public SliceReducer<DelegatedVexosReducer, ItemListState> {
public:
    static constexpr const char* key = "-delegatedVexos.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
