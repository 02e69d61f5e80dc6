#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <string>
#include <string_view>
#include <vector>

/// A player's score, rank and tier in the season.
struct UserTier {
    std::string clientID;
    int score = 0;
    int rank = 0; ///< 1 is the best; 0 if the player has no rank
    std::string tier = "bronze-3";
    Date updatedAt;

    bool IsOutdated() const;
};

/// The best players of the season.
class LeaderboardDataV2 : public ResponseData {
public:
    std::string_view GetName() const override { return "LeaderboardDataV2"; }

    std::vector<UserTier> items;
    Date updatedAt;

    /// Null if the player isn't in the list.
    const UserTier* Get(std::string_view address) const;
    bool IsOutdated() const;
};

/// All players whose tier has been requested or was on a leaderboard. Each has its own `updatedAt`.
class UserTiersData final : public LeaderboardDataV2 {
public:
    std::string_view GetName() const override { return "UserTiers"; }
};
