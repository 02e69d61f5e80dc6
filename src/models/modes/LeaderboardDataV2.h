#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <string>
#include <string_view>
#include <vector>

/// How a player stands in the season.
struct UserTier {
    std::string clientID;
    int score = 0;
    int rank = 0; ///< 1 is the best; 0 without one.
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

    /// None for a player who isn't among them.
    const UserTier* Get(std::string_view address) const;
    bool IsOutdated() const;
};

/// All players whose tier was looked up or seen on a leaderboard, each as old as that.
class UserTiersData final : public LeaderboardDataV2 {
public:
    std::string_view GetName() const override { return "UserTiers"; }
};
