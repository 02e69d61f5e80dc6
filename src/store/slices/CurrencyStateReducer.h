#pragma once

#include "models/economy/CurrencyData.h"
#include "store/slices/SliceReducer.h"

/// The player's balances. Any answer can contain new ones.
class CurrencyStateReducer final : public SliceReducer<CurrencyStateReducer, CurrencyData> {
public:
    static constexpr const char* key = "-currencyState.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
