#pragma once

#include "models/economy/ArtifactsData.h"
#include "models/economy/RewardItem.h"

#include <vector>

/// What the player gets by a claim or a purchase.
struct RewardBundle {
    /// New balances, not gains.
    std::vector<CurrencyAmount> currencies;
    std::vector<ArtifactItem> artifacts;
    std::vector<RewardInfo> items;
    std::vector<RewardItem> rewards;
};
