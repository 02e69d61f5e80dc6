/*
 * Keeps one object per phase and asks the current one each frame which phase comes next. On a
 * change, the new phase is entered before context.phase moves on, whereas Start sets None first
 * and then enters it.
 */
#include "battle/flow/PhaseMachine.h"

#include "app/Main.h"
#include "battle/flow/BattleEventBus.h"
#include "engine/core/Reflect.h"

REFLECT(PlayerPhase) {
    VALUES(None, Syncing, Inputing, WaitingOpponent, PostInput, PreCasting, Casting, BloodmoonCurse,
           RequestScene, LoadNextScene, Playground);
}

PhaseMachine::PhaseMachine(BattleContext& context)
    : context(context) {
    // Indexed by enum value, as Current and Step look the phases up.
    for (std::size_t i = 0; i < phases.size(); ++i)
        phases[i] = BattlePhase::Create(static_cast<PlayerPhase>(i), context);
}

void PhaseMachine::SetPhase(PlayerPhase phase) {
    // Stored before the dispatch, so that listeners find the new phase in the context.
    context.phase = phase;
    BattleEventBus::Dispatch(BattleEventId::OnPlayerPhaseChanged, phase);
}

void PhaseMachine::Start() {
    SetPhase(PlayerPhase::None);
    Current().OnEnter();
}

void PhaseMachine::Step() {
    const PlayerPhase before = context.phase;
    // If a phase causes a call of Start, the phase is None afterwards and has to stay so.
    const auto wasRestarted = [&] { return context.phase != before; };
    const PlayerPhase next = Current().OnUpdate();
    if (wasRestarted()) return;
    if (next != before) {
        Main::LogWarning("[clientPlayerPhase] {} -> {}", TypeOf<PlayerPhase>().ToText(&before),
                         TypeOf<PlayerPhase>().ToText(&next));
        phases[static_cast<std::size_t>(next)]->OnEnter(); // still sees the previous phase
        if (!wasRestarted()) SetPhase(next);
        silence.Reset();
    }
    // After a change, this is already the new phase's timeout.
    if (!context.config.isReplay) silence.Step(Current().GetServerTimeout());
}
