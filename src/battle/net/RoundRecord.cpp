/*
 * Keeps the turns of a round and directs each recorded change to the turn being filled. Turns are
 * first appended, then begun one at a time; AddEmptyTurn does both at once. The filling turn is
 * remembered as an index into the list, and GetFillingTurn checks it before each use.
 */
#include "battle/net/RoundRecord.h"

#include "content/cards/BattleCardInfo.h"

#include <algorithm>

void RoundRecord::Clear() {
    // lastTurnId isn't reset, so the ids of turns stay unique across rounds. The first turn ever
    // gets 0.
    ClearTurns();
    curseTurns->clear();
    phase = {};
}

void RoundRecord::ClearTurns() {
    turns->clear();
    fillingTurn = -1;
}

TurnResult& RoundRecord::Append(std::string attackerId) {
    TurnResult& turn = *turns->emplace_back(std::make_shared<TurnResult>());
    turn.uniqueId = ++lastTurnId;
    turn.attackerId = std::move(attackerId);
    return turn;
}

void RoundRecord::AddTurn(std::shared_ptr<BattleCardInfo> card) {
    // The card is still intact when Append reads its vexoId: std::move is only a cast, and the
    // pointer is emptied by the assignment afterwards.
    Append(card->vexoId).cardTrackingInfo = std::move(card);
}

void RoundRecord::AddEmptyTurn() {
    Append("none").resultTurn = std::make_shared<TurnData>();
    fillingTurn = static_cast<int>(turns->size()) - 1;
}

TurnResult* RoundRecord::BeginTurn(const std::string& uniqueId) {
    const auto found = std::ranges::find_if(*turns, [&](const auto& turn) {
        // Turns from AddEmptyTurn have no card, hence the null check.
        return turn->cardTrackingInfo && turn->cardTrackingInfo->uniqueId == uniqueId;
    });
    if (found == turns->end()) return nullptr;
    fillingTurn = static_cast<int>(found - turns->begin());
    TurnResult& turn = **found;
    turn.resultTurn = std::make_shared<TurnData>();
    turn.resultTurn->attackerId = turn.cardTrackingInfo->vexoId;
    turn.resultTurn->attackAbilityId = turn.cardTrackingInfo->cardSprite;
    return &turn;
}

// Recording also ends as soon as curseTurns has an entry, because the effects of the rush don't
// belong to a card.
TurnResult* RoundRecord::GetFillingTurn() const {
    // The phases that play the turns may already have cleared the list.
    const bool isFilling = curseTurns->empty() && fillingTurn >= 0 && fillingTurn < std::ssize(*turns);
    return isFilling ? (*turns)[static_cast<std::size_t>(fillingTurn)].get() : nullptr;
}

void RoundRecord::AddStats(std::string fighterId, StatsId statsId, int value) {
    if (TurnResult* turn = GetFillingTurn()) {
        turn->AddStatsChangeTrigger(phase, std::move(fighterId), statsId, value);
    }
}

void RoundRecord::AddText(std::string fighterId, std::string abilityId, std::string text) {
    if (TurnResult* turn = GetFillingTurn()) {
        turn->AddStatsDecorateTrigger(phase, std::move(fighterId), std::move(abilityId), std::move(text));
    }
}

void RoundRecord::AddAction(SyncActionInfo action) {
    if (TurnResult* turn = GetFillingTurn()) turn->AddPlayerStateChangeTrigger(phase, std::move(action));
}
