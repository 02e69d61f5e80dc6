#pragma once

#include "models/economy/ArtifactsData.h"
#include "models/economy/RewardItem.h"

#include <vector>

/// What the player gets from a claim or a purchase.
struct RewardBundle {
    /// The new balances, not the differences.
    std::vector<CurrencyAmount> currencies;
    std::vector<ArtifactItem> artifacts;
    std::vector<RewardInfo> items;
    std::vector<RewardItem> rewards;
};
