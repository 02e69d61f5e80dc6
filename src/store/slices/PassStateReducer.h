#pragma once

#include "models/economy/UserBattlePassesData.h"
#include "store/slices/SliceReducer.h"

/// The battle passes of the current season
class PassStateReducer final : public SliceReducer<PassStateReducer, UserBattlePassesData> {
public:
    static constexpr const char* key = "-battlePassState.json";
    static constexpr bool isRestored = false;

    /// Gets the free pass for the player if it is available and the player doesn't have it yet. Screens that
    /// show passes call this.
    static void AutoBuyNormal();

private:
    Value Next(const Value& old, StoreAction& action) override;
};
