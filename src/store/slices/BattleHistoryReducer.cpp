#include "store/slices/BattleHistoryReducer.h"

#include <algorithm>
#include <iterator>

SLICE(BattleHistoryReducer, GetBattleHistories);

BattleHistoryReducer::Value BattleHistoryReducer::Next(const Value& old, StoreAction& action) {
    const bool areOfTowers = action.Is(StoreActionType::GetTowerBattlesHistory);
    if (areOfTowers || action.Is(StoreActionType::GetPvPBattlesHistory)) {
        const auto next = BattlePvPHistoriesData::FromJson(action.answer, areOfTowers);
        if (!next) return old;
        // The answer contains either tower battles or all others. Keeps the other kind, since replays look up
        // names in both.
        std::ranges::copy_if(old->battles, std::back_inserter(next->battles), [=](const auto& battle) {
            return !battle->isLocal && battle->isOfTower != areOfTowers;
        });
        next->MergeOld(*old); // adds local battles that the server doesn't list yet
        return next;
    }
    if (action.Is(StoreActionType::InsertLocalBatteInfo)) {
        const auto info = action.Get<BattleGameInfo>("battleGameInfo");
        if (old->GetBattleHistotyState(info.uuid)) return old;
        const auto battle = PvPHistoryData::FromLocal(info, action.Get<int>("result"));
        const auto next = std::make_shared<BattlePvPHistoriesData>(*old);
        next->battles.push_back(std::make_shared<PvPHistoryData>(battle));
        next->SortAndTrim();
        return next;
    }
    return old;
}
