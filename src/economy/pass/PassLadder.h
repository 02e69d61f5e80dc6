#pragma once

#include "models/economy/UserBattlePassesData.h"

#include <optional>
#include <string>
#include <vector>

/// The steps at one score: of the free pass, of the premium pass, or of both.
struct PassRow {
    std::optional<BattlePassMilestone> normal;
    std::optional<BattlePassMilestone> premium;
    int score = 0;
};

/// Merges the steps of both passes into rows, and calculates the player's progress.
class PassLadder {
public:
    explicit PassLadder(const UserBattlePassesData& passes);

    /// The first row has no steps; it's where everybody starts.
    const std::vector<PassRow>& GetRows() const { return rows; }

    /// In rows: 1.5 is halfway from the first step to the second.
    float GetProgress() const { return progress; }
    /// The score since the last step and the score needed for the next, such as "120/300". Empty at the end.
    const std::string& GetProgressText() const { return progressText; }

    /// Returns the row before the first unclaimed step of the player's passes, or the first row if they
    /// have no pass.
    int FindRowToScrollTo(const UserBattlePassesData& passes) const;

private:
    void FindProgress(int score);

    std::vector<PassRow> rows;
    float progress = 0;
    std::string progressText;
};
