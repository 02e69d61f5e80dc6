#pragma once

#include "battle/flow/SilenceWatch.h"
#include "battle/flow/phases/BattlePhase.h"

#include <array>

/// Runs the phases of a battle, and dispatches OnPlayerPhaseChanged for each change.
class PhaseMachine {
public:
    explicit PhaseMachine(BattleContext& context);

    /// Starts a battle or its next scene with PlayerPhase::None, the phase between two rounds.
    void Start();
    /// Called once per frame.
    void Step();

private:
    BattlePhase& Current() const { return *phases[static_cast<std::size_t>(context.phase)]; }
    void SetPhase(PlayerPhase phase);

    BattleContext& context;
    std::array<std::unique_ptr<BattlePhase>, static_cast<std::size_t>(PlayerPhase::Count)> phases;
    SilenceWatch silence;
};
