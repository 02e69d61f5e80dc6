#include "store/slices/BattleHistoryReducer.h"

SLICE(BattleHistoryReducer, GetBattleHistories);

BattleHistoryReducer::Value BattleHistoryReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::GetPvPBattlesHistory)) {
        const auto next = BattlePvPHistoriesData::FromJson(action.answer);
        if (!next) return old;
        next->MergeOld(*old);
        return next;
    }
    if (action.Is(StoreActionType::InsertLocalBatteInfo)) {
        const auto info = action.Get<BattleGameInfo>("battleGameInfo");
        if (old->GetBattleHistotyState(info.uuid)) return old;
        const auto next = std::make_shared<BattlePvPHistoriesData>(*old);
        next->battles.push_back(
            std::make_shared<PvPHistoryData>(PvPHistoryData::FromLocal(info, action.Get<int>("result"))));
        next->SortAndCut();
        return next;
    }
    return old;
}
