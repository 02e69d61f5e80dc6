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

    /// Of several players with one rank the first stays. None when the text can't be read.
    static std::shared_ptr<LeaderboardData> FromJson(const Json& answer);

    std::string_view GetName() const override { return "LeaderboardData"; }

    /// By rank.
    std::vector<LeaderboardEntry> entries;
    /// To be fetched anew.
    bool isDirty = true;

    /// Adds the players that only the older value has.
    void MergeOld(const LeaderboardData& old);
};
