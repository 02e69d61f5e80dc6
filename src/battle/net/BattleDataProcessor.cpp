/*
 * Applies the operations of incoming messages to a mirrored battle state, step by step. HasMessage
 * fetches a message once the previous one is used up, ReadMessage guards the access to it, and
 * Step moves through it up to an operation of the other kind. After a full state, LoadFullState
 * renews the progress that the listeners share.
 */
#include "battle/net/BattleDataProcessor.h"

#include "battle/net/BattleListener.h"
#include "battle/net/RushWrapper.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"

#include <algorithm>

// Needs a loaded battle, since `battle` is null before the first full state. Negative results
// become 0.
int BattleProgress::GetFighterId(int compressedFighterId) const {
    return std::max(battle->FindFighterIdByIndex(compressedFighterId), 0);
}

BattleDataProcessor::BattleDataProcessor() {
    RushWrapper::CleanAllEvents();
    listeners.push_back(BattleListener::CreateForRounds(progress));
    listeners.push_back(BattleListener::CreateForTurns(progress));
    listeners.push_back(BattleListener::CreateForCards(progress));
    listeners.push_back(BattleListener::CreateForFighters(progress));
}

// Defined here because destroying the listeners needs the complete BattleListener, which the
// header only declares.
BattleDataProcessor::~BattleDataProcessor() = default;

template <class F>
auto BattleDataProcessor::ReadMessage(F operation) {
    try {
        return operation(*message);
    } catch (...) {
        // Without this, the next call would continue in the middle of the broken message.
        DropMessage();
        OnMessageDropped();
        throw;
    }
}

bool BattleDataProcessor::HasMessage() {
    if (!message || message->IsAtEnd()) message = TakeMessage();
    return message.has_value();
}

bool BattleDataProcessor::IsFullStateNext() {
    if (!HasMessage()) return progress.resultStatus != NoResult;
    return ReadMessage(&StartsWithFullState);
}

bool BattleDataProcessor::Step(Operations kind) {
    if (!HasMessage()) return false;
    return ReadMessage([&](StateReader& reader) {
        std::shared_ptr<BattleState> root = state; // `state` isn't replaced if the message is broken
        const bool isApplied = ApplyStateOps(root, reader, kind == Operations::FullStates);
        state = std::move(root);
        return isApplied;
    });
}

std::shared_ptr<RustBattleState> BattleDataProcessor::LoadFullState() {
    const bool isApplied = Step(Operations::FullStates);
    if (!isApplied) return nullptr;
    // Set before the listeners run, because GetFighterId looks fighters up in this battle.
    progress.battle = std::make_shared<RustBattleState>(state);
    // Before its first round, a battle has no Round.
    progress.lastRoundIndex = state->Round ? std::max(progress.lastRoundIndex, state->RoundIndex) : 0;
    progress.cards.BeginRound(progress.battle);
    progress.record.Clear();
    for (const auto& listener : listeners) listener->OnFullState(*state);
    return progress.battle;
}

int BattleDataProcessor::GetResultStatus() const {
    // A result that arrives during a turn is held back until the turn's recording ends.
    return state && !progress.record.IsRecordingTurn() ? progress.resultStatus : NoResult;
}

std::optional<BattleGameInfo> BattleDataProcessor::TakeNextBattleGameInfo() {
    // This also makes IsFullStateNext return false while no message is waiting.
    progress.resultStatus = NoResult;
    progress.lastRoundIndex = 0;
    return std::nullopt;
}
