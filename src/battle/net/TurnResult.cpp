/*
 * Appends changes to a turn's trigger lists, stamping them with the given phase and the attack's
 * current hit. `resultTurn` must be set first, since its hit index is read without a check.
 */
#include "battle/net/TurnResult.h"

void TurnResult::AddStatsChangeTrigger(std::string_view phase, std::string fighterId,
                                       StatsChangeTrigger::StatsId statsId, int newValue) {
    // A last stand begins with 0 HP, but the fighter mustn't be shown as dead.
    if (statsId == StatsChangeTrigger::LastStandTurns) {
        for (StatsChangeTrigger& earlier : statsChangeTriggers) {
            // Only triggers that are already stored are searched, so the 0 HP has to be recorded
            // before the last stand.
            const bool isDeath = earlier.vexoId == fighterId && earlier.statsId == StatsChangeTrigger::Hp &&
                                 earlier.newValue == 0;
            if (isDeath) earlier.triggered = true; // so it won't be shown
        }
    }
    // The phase is kept as a view, so its text must outlive the trigger.
    statsChangeTriggers.push_back({{phase, resultTurn->hitIndex}, std::move(fighterId), statsId, newValue});
}

void TurnResult::AddStatsDecorateTrigger(std::string_view phase, std::string fighterId, std::string abilityId,
                                         std::string text) {
    statsDecorateTriggers.push_back(
        {{phase, resultTurn->hitIndex}, std::move(fighterId), std::move(abilityId), std::move(text)});
}

void TurnResult::AddPlayerStateChangeTrigger(std::string_view phase, SyncActionInfo action) {
    playerStateChangeTriggers.push_back({{phase, resultTurn->hitIndex}, std::move(action)});
}
