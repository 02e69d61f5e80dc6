#pragma once

#include "models/creatures/MyVexosData.h"
#include "store/slices/SliceReducer.h"

/// The creatures that the player may field. The first page begins the list anew, while a search only adds
/// what wasn't known.
class MyVexosReducer final : public SliceReducer<MyVexosReducer, MyVexosData> {
public:
    static constexpr const char* key = "-myVexos.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
