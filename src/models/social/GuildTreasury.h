#pragma once

#include "models/economy/CurrencyAmount.h"

#include <vector>

/// A guild's balances.
struct GuildTreasury {
    std::vector<CurrencyAmount> items;
};
