#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <string>
#include <vector>

/// A number of wins, for which there may be a reward.
struct MiniTournamentMilestone {
    int points = 0;  ///< the number of wins
    int counter = 0; ///< the number of players with this many wins
    bool hasReward = false;
};

struct MiniTournamentPlayerData {
    int totalWins = 0;
    int totalBattles = 0;
};

/// The current mini tournament, in which every player can fight a few battles and gets rewards for wins.
class MiniTournamentData : public ResponseData {
public:
    std::string_view GetName() const override { return "MiniTournament"; }

    int id = 0;
    std::string type; ///< its league, after which its icon and its texts are named
    int maxBattles = 0;
    std::vector<MiniTournamentMilestone> milestoneCounters;
    MiniTournamentPlayerData playerData;
    Date startAt;
    Date endAt;
    Date updatedAt;

    /// Whether there is no mini tournament.
    bool IsEmpty() const { return !endAt.IsSet(); }
    bool IsOutdated() const;
    /// The milestone for exactly the player's number of wins, or an empty one if there is none.
    MiniTournamentMilestone GetCurrentMilestone() const;
};
