/*
 * Declares a slice that is kept when another player signs in, and restored after a restart.
 */
#pragma once

#include "models/economy/SeasonInfo.h"
#include "store/slices/SliceReducer.h"

/// The current season.
class SeasonReducer final : public SliceReducer<SeasonReducer, SeasonInfo> {
public:
    static constexpr const char* key = "-season.json";
    static constexpr bool isPersonal = false;

private:
    Value Next(const Value& old, StoreAction& action) override;
};
