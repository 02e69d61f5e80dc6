#pragma once

#include "models/PlayerStatData.h"
#include "store/slices/SliceReducer.h"

/// The player's rank, reputation and account type
class PlayerStatReducer final : public SliceReducer<PlayerStatReducer, PlayerStatData> {
public:
    static constexpr const char* key = "-playerStat.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
