#pragma once

#include "models/creatures/GenesData.h"
#include "store/slices/SliceReducer.h"

/// The genes and accessories of creatures. All players and environments share them.
class GenesStateReducer final : public SliceReducer<GenesStateReducer, GenesData> {
public:
    static constexpr const char* key = "genesStateV3";
    static constexpr bool isPersonal = false;

private:
    Value Next(const Value& old, StoreAction& action) override;
};
