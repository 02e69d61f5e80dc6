#include "store/slices/BracketReducer.h"

SLICE(BracketReducer, GetBracket);

BracketReducer::Value BracketReducer::Next(const Value& old, StoreAction& action) {
    if (!action.Is(StoreActionType::Bracket_GetTournament)) return old;
    const auto next = BracketData::FromJson(action.answer);
    if (!next) return old;
    next->updatedAt = Date::Now();
    return next;
}
