#pragma once

#include "models/economy/WithdrawHistoryData.h"
#include "store/slices/SliceReducer.h"

/// Tokens on their way out of the game.
class WithdrawReducer final : public SliceReducer<WithdrawReducer, WithdrawHistoryData> {
public:
    static constexpr const char* key = "-withdraw.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
