/*
 * Declares the store slice of battles, which combines the server's lists with battles recorded on
 * the device.
 */
#pragma once

#include "models/battle/BattlePvPHistoriesData.h"
#include "store/slices/SliceReducer.h"

/// The player's latest battles
class BattleHistoryReducer final : public SliceReducer<BattleHistoryReducer, BattlePvPHistoriesData> {
public:
    static constexpr const char* key = "-battleHistory.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
