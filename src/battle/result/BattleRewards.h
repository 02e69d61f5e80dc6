#pragma once

#include "models/economy/RewardItem.h"

#include <optional>
#include <vector>

class Json;

/// What a battle brought its player, as the server's message tells it. What the message lacks stays empty.
struct BattleRewards {
    struct Rating {
        int before = 0;
        int now = 0;
    };

    /// Where both players get something, the message has it by teams.
    static BattleRewards Read(const Json& message, int team);

    /// None when it stays as it was.
    std::optional<Rating> rating;
    std::vector<BattleRewardItem> items;

    // Some of it may lie in a chest that is still to be opened.
    bool HasChest() const;
    bool IsJackpot() const;
    int GetChestAmount() const;

    /// What came on top of the usual.
    std::vector<BattleRewardItem> GetExtra() const;
};
