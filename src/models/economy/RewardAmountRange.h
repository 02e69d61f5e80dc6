#pragma once

#include <string>

/// A reward that a chest may contain, and the range of its amount.
struct RewardAmountRange {
    std::string itemType;
    std::string id;
    int amountFrom = 0;
    int amountTo = 0;
};
