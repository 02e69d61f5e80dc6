/*
 * Lays the steps of two score-sorted passes out on one shared ladder of rows, and then measures
 * how far a score has climbed it. The constructor must finish the rows before it calls
 * FindProgress, which searches them. FindRowToScrollTo also works on these rows, with the steps as
 * they were at construction, but takes ownership from the passes it's given.
 */
#include "economy/pass/PassLadder.h"

#include "app/util/CommonExtensions.h"

#include <algorithm>
#include <limits>

using CommonExtensions::FormatShortNumber;

PassLadder::PassLadder(const UserBattlePassesData& passes) {
    // Static, because getSteps returns a reference, and this list must outlive the lambda when a
    // pass is missing.
    static const std::vector<BattlePassMilestone> none;
    const auto getSteps = [&](BattlePassType type) -> const auto& {
        const UserBattlePass* pass = passes.GetPass(type);
        return pass ? pass->milestones : none;
    };
    const std::vector<BattlePassMilestone>& normalSteps = getSteps(BattlePassType::normal);
    const std::vector<BattlePassMilestone>& premiumSteps = getSteps(BattlePassType::premium);
    rows.emplace_back(); // the start, which has no steps
    // Merge both lists, which are sorted by score. Steps with the same score share a row.
    auto normal = normalSteps.begin();
    auto premium = premiumSteps.begin();
    while (normal != normalSteps.end() || premium != premiumSteps.end()) {
        int lowestScore = std::numeric_limits<int>::max();
        if (normal != normalSteps.end()) lowestScore = normal->score;
        if (premium != premiumSteps.end()) lowestScore = std::min(lowestScore, premium->score);
        // Each round takes the head of at least one list, so the loop ends. Normal steps at 100
        // and 300 with premium steps at 100 and 200 give rows at 0, 100 (both), 200 (premium) and
        // 300 (normal).
        PassRow& row = rows.emplace_back();
        row.score = lowestScore;
        if (normal != normalSteps.end() && normal->score == lowestScore) {
            row.normal = *normal;
            ++normal;
        }
        if (premium != premiumSteps.end() && premium->score == lowestScore) {
            row.premium = *premium;
            ++premium;
        }
    }
    // A negative score counts as 0, the score of the first row, so that progress can't fall below
    // 0.
    FindProgress(std::max(passes.highestScore, 0));
}

void PassLadder::FindProgress(int score) {
    // Everybody has reached the first row, which has no steps.
    const auto next = std::ranges::find_if(rows.begin() + 1, rows.end(),
                                           [&](const PassRow& row) { return row.score > score; });
    // With rows at 0, 100 and 400 and a score of 220, next is the row at 400, so reachedRow is 1.
    // Then done is 120, needed is 300, and progress becomes 1.4.
    const auto reachedRow = static_cast<float>(next - rows.begin() - 1);
    progress = reachedRow;
    if (next == rows.end()) return;
    const int reachedScore = std::prev(next)->score;
    const int done = score - reachedScore;
    // At least 1, since the reached row's score is at most the player's and the next row's is
    // higher.
    const int needed = next->score - reachedScore;
    progress += static_cast<float>(done) / static_cast<float>(needed);
    progressText = FormatShortNumber(done) + "/" + FormatShortNumber(needed);
}

int PassLadder::FindRowToScrollTo(const UserBattlePassesData& passes) const {
    if (std::ranges::none_of(passes.items, &UserBattlePass::owned)) return 0;
    const auto isUnclaimed = [&](const std::optional<BattlePassMilestone>& step, BattlePassType type) {
        const UserBattlePass* pass = passes.GetPass(type);
        return step && !step->claimed && pass && pass->owned;
    };
    const auto firstUnclaimed = std::ranges::find_if(rows, [&](const PassRow& row) {
        return isUnclaimed(row.normal, BattlePassType::normal) ||
               isUnclaimed(row.premium, BattlePassType::premium);
    });
    // If nothing is left to claim, this is the number of rows, and the result below is the last
    // row. Steps not reached yet count as unclaimed too.
    const int row = static_cast<int>(firstUnclaimed - rows.begin());
    return row - 1; // so that the previous row stays visible; the first one has no steps
}
