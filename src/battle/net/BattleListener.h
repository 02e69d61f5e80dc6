#pragma once

#include "battle/net/BattleProgress.h"
#include "engine/core/Object.h"

#include <memory>

struct BattleState;

/// Follows some of the changes in the mirrored state. During a card's turn, they are recorded and shown when
/// the turn is played; otherwise they become events at once.
class BattleListener : public Object {
public:
    explicit BattleListener(BattleProgress& progress)
        : progress(progress) {}

    /// Called for each new full state. Its lists are new, so they need new listeners.
    virtual void OnFullState(const BattleState& /*state*/) {}

    static std::unique_ptr<BattleListener> CreateForRounds(BattleProgress& progress);
    static std::unique_ptr<BattleListener> CreateForTurns(BattleProgress& progress);
    static std::unique_ptr<BattleListener> CreateForCards(BattleProgress& progress);
    static std::unique_ptr<BattleListener> CreateForFighters(BattleProgress& progress);

protected:
    BattleProgress& progress;
    BattleEvents& events = progress.events;
    RoundRecord& record = progress.record;
};
