#pragma once

#include <string>

/// A reward that a chest may hold, and how many of it.
struct RewardAmountRange {
    std::string itemType;
    std::string id;
    int amountFrom = 0;
    int amountTo = 0;
};
