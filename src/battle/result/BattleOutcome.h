#pragma once

#include "models/battle/BattleResultType.h"

struct BattleConfig;

/// Interprets a result of IBattleDataProcessor::GetResultStatus for the team on the left.
BattleResultType GetBattleOutcome(const BattleConfig& config, int resultStatus);
