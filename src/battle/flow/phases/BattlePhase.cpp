/*
 * Sends each PlayerPhase to the factory that builds its object, and holds what phases share:
 * taking over a round and the default server timeout.
 */
#include "battle/flow/phases/BattlePhase.h"

std::unique_ptr<BattlePhase> BattlePhase::Create(PlayerPhase phase, BattleContext& context) {
    switch (phase) {
    case PlayerPhase::Syncing:
    case PlayerPhase::Inputing:
    case PlayerPhase::WaitingOpponent:
        return CreateRoundPhase(phase, context);
    case PlayerPhase::PostInput:
    case PlayerPhase::PreCasting:
    case PlayerPhase::Casting:
    case PlayerPhase::BloodmoonCurse:
        return CreateTurnPhase(phase, context);
    case PlayerPhase::Playground:
        return CreatePlayground(context);
    default:
        return CreateScenePhase(phase, context);
    }
}

std::optional<PlayerPhase> BattlePhase::TryTakeRound() {
    // Until the next full state follows, the round may still grow, so nothing is taken. Without
    // turns and curse turns, the round goes straight to None and skips casting.
    if (!battle.IsFullStateNext()) return std::nullopt;
    context.turns = battle.PendingTurnsInRound();
    context.curseTurns = battle.PendingCurseTurns();
    const bool wasQuiet = context.turns->empty() && context.curseTurns->empty();
    return wasQuiet ? PlayerPhase::None : PlayerPhase::PostInput;
}

double BattlePhase::GetDefaultTimeout() const {
    return config.isObserver ? longTimeout : 20;
}
