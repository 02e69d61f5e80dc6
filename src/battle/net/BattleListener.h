#pragma once

#include "battle/net/BattleProgress.h"
#include "engine/core/Object.h"

#include <memory>

struct BattleState;

/// Hears of some of the changes in the mirrored state. While a card has its turn they go into the record of
/// that turn, to be shown when figures act it out; otherwise they become events at once.
class BattleListener : public Object {
public:
    explicit BattleListener(BattleProgress& progress)
        : progress(progress) {}

    /// A round begins with a new state, to whose lists nobody listens yet.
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
