#pragma once

#include "models/modes/LeaderboardDataV2.h"
#include "store/slices/SliceReducer.h"

/// The tiers of all players that have been loaded
class UserTiersReducer final : public SliceReducer<UserTiersReducer, UserTiersData> {
public:
    static constexpr const char* key = "-userTiers.json";
    static constexpr bool isRestored = false;

private:
    Value Next(const Value& old, StoreAction& action) override;
};
