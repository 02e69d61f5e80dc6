#pragma once

#include "models/economy/UserBattlePassesData.h"
#include "store/slices/SliceReducer.h"

/// The battle passes of the season.
class PassStateReducer final : public SliceReducer<PassStateReducer, UserBattlePassesData> {
public:
    static constexpr const char* key = "-battlePassState.json";
    static constexpr bool isRestored = false;

    /// Takes the free pass for the player as soon as there is one. Whoever shows passes calls this.
    static void AutoBuyNormal();

private:
    Value Next(const Value& old, StoreAction& action) override;
};
