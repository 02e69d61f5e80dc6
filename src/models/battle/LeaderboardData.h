#pragma once

#include "engine/data/Json.h"
#include "models/ResponseData.h"

#include <memory>
#include <string>
#include <vector>

/// The best players.
class LeaderboardData : public ResponseData {
public:
    struct LeaderboardEntry {
        std::string clientId;
        int elo = 0;
        int rank = 0;
        std::string clientName;
    };

    /// If several players have the same rank, only the first is kept. Null if the response can't be read.
    static std::shared_ptr<LeaderboardData> FromJson(const Json& answer);

    std::string_view GetName() const override { return "LeaderboardData"; }

    /// Sorted by rank.
    std::vector<LeaderboardEntry> entries;
    /// Whether the leaderboard has to be loaded again.
    bool isDirty = true;

    /// Adds the players that only `old` has.
    void MergeOld(const LeaderboardData& old);
};
