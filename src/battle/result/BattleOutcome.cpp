#include "battle/result/BattleOutcome.h"

#include "battle/flow/BattleConfig.h"

BattleResultType GetBattleOutcome(const BattleConfig& config, int resultStatus) {
    constexpr int draw = 2;
    constexpr int sceneWon = 8;
    if (config.isPvE && !config.isReplay)
        return resultStatus == 0 || resultStatus == sceneWon ? BattleResultType::Win : BattleResultType::Lose;
    if (resultStatus == draw) return BattleResultType::Draw;
    return resultStatus == config.mainViewTeam ? BattleResultType::Win : BattleResultType::Lose;
}
