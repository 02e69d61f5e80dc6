/*
 * Copies the fighters of the battle's first state into the stage.
 */
#include "battle/net/CardBattleStage.h"

#include "battle/net/RustBattleState.h"

CardBattleStage::CardBattleStage(std::shared_ptr<RustBattleState> initBattleData,
                                 std::optional<BattleGameInfo> battleGameInfo)
    : battleGameInfo(std::move(battleGameInfo))
    , initBattleData(std::move(initBattleData)) {
    // The parameter of the same name is already moved from, hence `this->`.
    for (int i = 0; i < this->initBattleData->TotalFighters(); i++)
        fighters.push_back(*this->initBattleData->GetFighterIndex(i));
}
