/*
 * Declares the season's tiers as a slice that sets both isPersonal and isRestored to false and
 * overrides nothing but Next.
 */
#pragma once

#include "models/modes/TiersConfigData.h"
#include "store/slices/SliceReducer.h"

/// The tiers of the current season
class TiersConfigReducer final : public SliceReducer<TiersConfigReducer, TiersConfigData> {
public:
    static constexpr const char* key = "-tiersConfig.json";
    static constexpr bool isPersonal = false;
    static constexpr bool isRestored = false;

private:
    Value Next(const Value& old, StoreAction& action) override;
};
