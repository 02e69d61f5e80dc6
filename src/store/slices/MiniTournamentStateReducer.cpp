/*
 * Replaces the mini tournament with each readable answer, and marks it as outdated once battles
 * are over.
 */
#include "store/slices/MiniTournamentStateReducer.h"

SLICE(MiniTournamentStateReducer, GetMiniTournament);

MiniTournamentStateReducer::Value MiniTournamentStateReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::BattlesOver)) {
        const auto outdated = std::make_shared<MiniTournamentData>(*old);
        // Only the time is reset; the tournament itself stays in the slice.
        outdated->updatedAt = {};
        return outdated;
    }
    const auto next = action.Is(StoreActionType::GetMiniTournament) ? Parse(action.answer) : nullptr;
    if (!next) return old;
    next->updatedAt = Date::Now();
    return next;
}
