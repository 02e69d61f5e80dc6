#pragma once

#include "battle/flow/SilenceWatch.h"
#include "battle/flow/phases/BattlePhase.h"

#include <array>

/// Leads a battle from phase to phase. BattleEventBus tells each change.
class PhaseMachine {
public:
    explicit PhaseMachine(BattleContext& context);

    /// Begins between two rounds: a battle, or its next scene.
    void Start();
    /// Once a frame.
    void Step();

private:
    BattlePhase& Current() const { return *phases[static_cast<std::size_t>(context.phase)]; }
    void SetPhase(PlayerPhase phase);

    BattleContext& context;
    std::array<std::unique_ptr<BattlePhase>, static_cast<std::size_t>(PlayerPhase::Count)> phases;
    SilenceWatch silence;
};
