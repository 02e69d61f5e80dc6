#pragma once

#include "models/economy/WithdrawHistoryData.h"
#include "store/slices/SliceReducer.h"

/// The player's withdrawals of tokens from the game
class WithdrawReducer final : public SliceReducer<WithdrawReducer, WithdrawHistoryData> {
public:
    static constexpr const char* key = "-withdraw.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
