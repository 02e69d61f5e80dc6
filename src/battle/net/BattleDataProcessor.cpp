#include "battle/net/BattleDataProcessor.h"

#include "battle/net/BattleListener.h"
#include "battle/net/RushWrapper.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"

#include <algorithm>

int BattleProgress::GetFighterId(int compressedFighterId) const {
    return std::max(battle->FindFighterIdByIndex(compressedFighterId), 0);
}

BattleDataProcessor::BattleDataProcessor() {
    RushWrapper::CleanAllEvents();
    listeners.push_back(BattleListener::ToRounds(progress));
    listeners.push_back(BattleListener::ToTurns(progress));
    listeners.push_back(BattleListener::ToCards(progress));
    listeners.push_back(BattleListener::ToFighters(progress));
}

BattleDataProcessor::~BattleDataProcessor() = default;

template <class F>
auto BattleDataProcessor::Read(F operation) {
    try {
        return operation(*message);
    } catch (...) {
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
    if (!HasMessage()) return progress.resultStatus != -1;
    return Read([](StateReader& reader) { return reader.PeekVarInt() == 0; });
}

bool BattleDataProcessor::Step(bool fullStateOnly) {
    return HasMessage() && Read([&](StateReader& reader) {
               std::shared_ptr<BattleState> root = state;
               const bool isApplied = ApplyStateOps(root, reader, fullStateOnly);
               state = std::move(root);
               return isApplied;
           });
}

std::shared_ptr<RustBattleState> BattleDataProcessor::LoadFullState() {
    if (!Step(true)) return nullptr;
    progress.battle = std::make_shared<RustBattleState>(state);
    progress.lastRoundIndex = state->Round ? std::max(progress.lastRoundIndex, state->RoundIndex) : 0;
    progress.cards.Begin(progress.battle);
    progress.record.Clear();
    for (const auto& listener : listeners) listener->OnFullState(*state);
    return progress.battle;
}

int BattleDataProcessor::GetResultStatus() const {
    return state && !progress.record.GetFillingTurn() ? progress.resultStatus : -1;
}

std::optional<BattleGameInfo> BattleDataProcessor::TakeNextBattleGameInfo() {
    progress.resultStatus = -1;
    progress.lastRoundIndex = 0;
    return std::nullopt;
}
