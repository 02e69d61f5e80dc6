#pragma once

#include <string>

/// The id of a reward, such as that of a currency or an artifact, and its amount.
struct RewardItemInfo {
    std::string id;
    int amount = 0;
};

/// A reward in the form that screens show.
struct RewardInfo {
    std::string itemType;
    RewardItemInfo itemInfo;
};
