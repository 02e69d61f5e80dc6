#pragma once

#include "models/economy/RewardInfo.h"

#include <string>
#include <string_view>

/// A reward and how many of it, as quests and mails tell it.
struct RewardItem {
    std::string itemType;
    std::string itemID;
    int amount = 0;

    RewardInfo ToRewardInfo() const {
        return {.itemType = itemType, .itemInfo = {.id = itemID, .amount = amount}};
    }
};

/// The same as battles tell it.
struct BattleRewardItem {
    std::string itemType;
    std::string itemId;
    int amount = 0;
    /// What it came out of, such as "zlt_chest_normal".
    std::string source;

    bool HasSource(std::string_view text) const { return source.find(text) != source.npos; }
    /// What comes out of a ZLT chest is shown as the chest.
    RewardInfo ToRewardInfo() const;
};

namespace RewardItemType {
inline constexpr const char* currency = "currency";
inline constexpr const char* artifact = "artifact";
inline constexpr const char* bonus_spin = "bonus_spin";
inline constexpr const char* lottery = "lottery";
inline constexpr const char* gear = "gear";
} // namespace RewardItemType
