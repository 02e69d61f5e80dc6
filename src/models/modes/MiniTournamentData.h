#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <string>
#include <vector>

/// What so many wins are worth.
struct MiniTournamentMilestone {
    int points = 0;  ///< The wins.
    int counter = 0; ///< How many players have as many.
    bool hasReward = false;
};

struct MiniTournamentPlayerData {
    int totalWins = 0;
    int totalBattles = 0;
};

/// The mini tournament of these days: a few battles for everybody, with rewards for the wins.
class MiniTournamentData : public ResponseData {
public:
    std::string_view GetName() const override { return "MiniTournament"; }

    int id = 0;
    std::string type; ///< Its league, which also names its icon and its texts.
    int maxBattles = 0;
    std::vector<MiniTournamentMilestone> milestoneCounters;
    MiniTournamentPlayerData playerData;
    Date startAt;
    Date endAt;
    Date updatedAt;

    /// There is none.
    bool IsEmpty() const { return !endAt.IsSet(); }
    bool IsOutdated() const;
    /// That of exactly the player's wins, or else an empty one.
    MiniTournamentMilestone GetCurrentMilestone() const;
};
