#include "economy/pass/PassLadder.h"

#include "app/util/CommonExtensions.h"

#include <algorithm>

using CommonExtensions::FormatShortNumber;

PassLadder::PassLadder(const UserBattlePassesData& passes) {
    static const std::vector<BattlePassMilestone> none;
    const auto stepsOf = [&](BattlePassType type) -> const auto& {
        const UserBattlePass* pass = passes.GetPass(type);
        return pass ? pass->milestones : none;
    };
    const auto &normal = stepsOf(BattlePassType::normal), &premium = stepsOf(BattlePassType::premium);
    rows.emplace_back();
    for (auto free = normal.begin(), paid = premium.begin(); free != normal.end() || paid != premium.end();) {
        const bool takesFree = paid == premium.end() || (free != normal.end() && free->score <= paid->score);
        const bool takesPaid = free == normal.end() || (paid != premium.end() && paid->score <= free->score);
        PassRow& row = rows.emplace_back();
        row.score = takesFree ? free->score : paid->score;
        if (takesFree) row.normal = *free++;
        if (takesPaid) row.premium = *paid++;
    }
    FindProgress(std::max(passes.highestScore, 0));
}

void PassLadder::FindProgress(int score) {
    const auto next = std::ranges::find_if(rows.begin() + 1, rows.end(),
                                           [&](const PassRow& row) { return row.score > score; });
    const auto behind = static_cast<float>(next - rows.begin() - 1);
    progress = behind;
    if (next == rows.end()) return;
    const int from = std::prev(next)->score, way = next->score - from, done = score - from;
    progress += static_cast<float>(done) / static_cast<float>(way);
    progressText = FormatShortNumber(done) + "/" + FormatShortNumber(way);
}

int PassLadder::FindFirstToShow(const UserBattlePassesData& passes) const {
    if (std::ranges::none_of(passes.items, &UserBattlePass::owned)) return 0;
    const auto waits = [&](const std::optional<BattlePassMilestone>& step, BattlePassType type) {
        const UserBattlePass* pass = passes.GetPass(type);
        return step && !step->claimed && pass && pass->owned;
    };
    const auto first = std::ranges::find_if(rows, [&](const PassRow& row) {
        return waits(row.normal, BattlePassType::normal) || waits(row.premium, BattlePassType::premium);
    });
    return static_cast<int>(first - rows.begin()) - 1;
}
