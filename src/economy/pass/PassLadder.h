#pragma once

#include "models/economy/UserBattlePassesData.h"

#include <optional>
#include <string>
#include <vector>

/// What stands at one score: a step of the free pass, one of the premium pass, or both.
struct PassRow {
    std::optional<BattlePassMilestone> normal;
    std::optional<BattlePassMilestone> premium;
    int score = 0;
};

/// Both passes as one way, and how far the player has come on it.
class PassLadder {
public:
    explicit PassLadder(const UserBattlePassesData& passes);

    /// The first one is empty: there everybody begins.
    const std::vector<PassRow>& GetRows() const { return rows; }

    /// In rows: 1.5 is halfway from the first step to the second.
    float GetProgress() const { return progress; }
    /// From the last step to the next, such as "120/300"; empty at the end of the way.
    const std::string& GetProgressText() const { return progressText; }

    /// The row right before the first step that is still to be claimed.
    int FindRowToScrollTo(const UserBattlePassesData& passes) const;

private:
    void FindProgress(int score);

    std::vector<PassRow> rows;
    float progress = 0;
    std::string progressText;
};
