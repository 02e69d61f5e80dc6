#pragma once

#include "models/creatures/MyVexosData.h"
#include "store/slices/SliceReducer.h"

/// The creatures that the player can use in teams. The first page replaces the list. A search only
/// adds missing creatures.
class MyVexosReducer final : public SliceReducer<MyVexosReducer, MyVexosData> {
public:
    static constexpr const char* key = "-myVexos.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
