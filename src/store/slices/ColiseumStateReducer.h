/*
 * Declares the slice for one coliseum session, whose next value may build on the old one.
 */
#pragma once

#include "models/modes/ColiseumData.h"
#include "store/slices/SliceReducer.h"

/// The player's session in the coliseum.
class ColiseumStateReducer final : public SliceReducer<ColiseumStateReducer, ColiseumData> {
public:
    static constexpr const char* key = "-coliseum.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
