#include "battle/result/BattleOutcome.h"

#include "battle/flow/BattleConfig.h"

BattleResultType GetBattleOutcome(const BattleConfig& config, int resultStatus) {
    constexpr int draw = 2;
    constexpr int sceneWon = 8; // and no other followed
    if (resultStatus == config.mainViewTeam || resultStatus == sceneWon) return BattleResultType::Win;
    const bool isOwnStage = config.isPvE && !config.isReplay; // where only a victory counts
    return resultStatus == draw && !isOwnStage ? BattleResultType::Draw : BattleResultType::Lose;
}
