#pragma once

#include "battle/net/BattleCards.h"
#include "battle/net/BattleEvents.h"
#include "battle/net/RoundRecord.h"

#include <memory>

class RustBattleState;

/// A battle's progress, kept up to date by the state listeners.
struct BattleProgress {
    BattleEvents& events;
    std::shared_ptr<RustBattleState> battle; ///< Null before the first full state
    BattleCards cards;
    RoundRecord record;
    int resultStatus = -1;
    int lastRoundIndex = -1;

    /// Returns the id of the fighter with this compressed id; 0 if there is none.
    int GetFighterId(int compressedFighterId) const;
};
