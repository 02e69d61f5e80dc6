#pragma once

#include "models/economy/CurrencyAmount.h"

#include <vector>

/// What a guild owns.
struct GuildTreasury {
    std::vector<CurrencyAmount> items;
};
