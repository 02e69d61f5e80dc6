#pragma once

#include "models/economy/RewardItem.h"

#include <optional>
#include <vector>

class Json;

/// The player's rewards for a battle, read from the server's message. Missing values stay empty.
struct BattleRewards {
    struct Rating {
        int before = 0;
        int now = 0;
    };

    /// `team` selects the rewards if the message has them for both teams.
    static BattleRewards Read(const Json& message, int team);

    /// Empty if the score hasn't changed
    std::optional<Rating> rating;
    std::vector<BattleRewardItem> items;

    // About the items that come in a chest
    bool HasChest() const;
    bool IsJackpot() const;
    int GetChestAmount() const;

    /// Returns the items that come on top of the usual rewards.
    std::vector<BattleRewardItem> GetExtra() const;
};
