#pragma once

#include "models/battle/BattleResultType.h"

struct BattleConfig;

/// How a battle ended for the team from whose side it is seen, by IBattleDataProcessor::GetResultStatus.
BattleResultType GetBattleOutcome(const BattleConfig& config, int resultStatus);
