#pragma once

#include <string>

/// What is granted, such as a currency or an artifact, and how many of it.
struct RewardItemInfo {
    std::string id;
    int amount = 0;
};

/// A reward as players see it.
struct RewardInfo {
    std::string itemType;
    RewardItemInfo itemInfo;
};
