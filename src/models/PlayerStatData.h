#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <string>

/// The player's rank, reputation and kind of account.
class PlayerStatData : public ResponseData {
public:
    struct Ranking {
        int maxDecayScore = 0;
        int decayScore = 0;
        int score = 0;
        std::string tier = "bronze-3";
    };

    std::string_view GetName() const override { return "PlayerStatData"; }

    /// True for an ordinary account, false for one that can use blockchain tokens.
    bool isWeb2Mode = false;
    Ranking ranking;
    int reputation = 0;
    Date updatedAt;

    bool IsOutdated() const;
};
