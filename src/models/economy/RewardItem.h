#pragma once

#include <string>

/// A reward and how many of it.
struct RewardItem {
    std::string itemType;
    std::string itemID;
    int amount = 0;
};
