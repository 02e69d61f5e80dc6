/*
 * Turns a status number into a win, draw or loss for `mainViewTeam`. Wins are checked first, and a
 * status recognised as neither a win nor a draw becomes a loss.
 */
#include "battle/result/BattleOutcome.h"

#include "battle/flow/BattleConfig.h"
#include "battle/net/IBattleDataProcessor.h"

BattleResultType GetBattleOutcome(const BattleConfig& config, int resultStatus) {
    constexpr int draw = 2;
    const bool isLastSceneWon = resultStatus == IBattleDataProcessor::SceneWon;
    if (resultStatus == config.mainViewTeam || isLastSceneWon) return BattleResultType::Win;
    const bool isOwnStage = config.isPvE && !config.isReplay; // where a draw counts as a defeat
    return resultStatus == draw && !isOwnStage ? BattleResultType::Draw : BattleResultType::Lose;
}
