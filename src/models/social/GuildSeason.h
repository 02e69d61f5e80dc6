#pragma once

#include "engine/data/Date.h"

#include <string>
#include <vector>

/// What a guild gets for so many guild points in a season.
struct GuildSeasonMilestone {
    struct Reward {
        std::string id;
        int amount = 0;
        int maxAmount = 0;
    };

    int guildPointsFrom = 0;
    int counter = 0; ///< How many guilds have reached it.
    Reward reward;

    // As players see them. Seasons pay in VKX; anything else shows as 0.
    int GetDisplayAmount() const;
    int GetMaxDisplayAmount() const;
};

/// What a guild gets for its rank in a season.
struct GuildSeasonReward {
    int rank = 0;
    std::string currency;
    int amount = 0;

    /// As players see it.
    double GetDisplayAmount() const;
};

/// The season in which guilds compete.
struct GuildSeason {
    int season = 0; ///< 0 while none is known.
    std::vector<GuildSeasonMilestone> bonus;
    Date startTime;
    Date endTime;
    Date updatedAt;
};
