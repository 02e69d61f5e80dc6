/*
 * Keeps the bracket from the latest readable answer, and clears only its time stamp once battles
 * are over, so the old bracket stays available while counting as outdated.
 */
#include "store/slices/BracketReducer.h"

SLICE(BracketReducer, GetBracket);

BracketReducer::Value BracketReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::BattlesOver)) {
        const auto outdated = std::make_shared<BracketData>(*old);
        outdated->updatedAt = {};
        return outdated;
    }
    if (!action.Is(StoreActionType::Bracket_GetTournament)) return old;
    const auto next = BracketData::FromJson(action.answer);
    if (!next) return old;
    next->isPublic = action.Get<bool>("isPublic");
    next->updatedAt = Date::Now();
    return next;
}
