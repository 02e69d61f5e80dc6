#pragma once

#include "battle/net/BattleCards.h"
#include "battle/net/BattleEvents.h"
#include "battle/net/RoundRecord.h"

#include <memory>

class RustBattleState;

/// How far a battle has come, as the listeners to its state keep it.
struct BattleProgress {
    BattleEvents& events;
    std::shared_ptr<RustBattleState> battle; ///< None before the first full state.
    BattleCards cards;
    RoundRecord record;
    int resultStatus = -1;
    int lastRoundIndex = -1;

    /// Of the fighter with this number; 0 for nobody.
    int GetFighterId(int compressedFighterId) const;
};
