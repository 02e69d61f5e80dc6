#pragma once

#include "models/economy/RewardInfo.h"

#include <string>
#include <string_view>

/// A reward and its amount, in the format of quests and mails.
struct RewardItem {
    std::string itemType;
    std::string itemID;
    int amount = 0;

    RewardInfo ToRewardInfo() const {
        return {.itemType = itemType, .itemInfo = {.id = itemID, .amount = amount}};
    }
};

/// A reward and its amount, in the format of battles.
struct BattleRewardItem {
    std::string itemType;
    std::string itemId;
    int amount = 0;
    /// Where it comes from, such as "zlt_chest_normal".
    std::string source;

    bool HasSource(std::string_view text) const { return source.find(text) != source.npos; }
    /// Rewards from a ZLT chest are shown as the chest itself.
    RewardInfo ToRewardInfo() const;
};

namespace RewardItemType {
inline constexpr const char* currency = "currency";
inline constexpr const char* artifact = "artifact";
inline constexpr const char* bonus_spin = "bonus_spin";
inline constexpr const char* lottery = "lottery";
inline constexpr const char* gear = "gear";
} // namespace RewardItemType
