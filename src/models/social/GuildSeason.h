#pragma once

#include "engine/data/Date.h"

#include <string>
#include <vector>

/// The reward for guilds that reach a number of guild points in a season.
struct GuildSeasonMilestone {
    struct Reward {
        std::string id;
        int amount = 0;
        int maxAmount = 0;
    };

    int guildPointsFrom = 0;
    int counter = 0; ///< the number of guilds that have reached it
    Reward reward;

    // The amounts that players see. Seasons pay in VKX; for other currencies, these are 0.
    int GetDisplayAmount() const;
    int GetMaxDisplayAmount() const;
};

/// The reward for a guild's rank in a season.
struct GuildSeasonReward {
    int rank = 0;
    std::string currency;
    int amount = 0;

    /// The amount that players see.
    double GetDisplayAmount() const;
};

/// The season in which guilds compete.
struct GuildSeason {
    int season = 0; ///< the season's number; 0 if no season is known
    std::vector<GuildSeasonMilestone> bonus;
    Date startTime;
    Date endTime;
    Date updatedAt;
};
