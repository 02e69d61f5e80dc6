/*
 * Replaces the season with each readable answer and otherwise keeps the old one.
 */
#include "store/slices/SeasonReducer.h"

SLICE(SeasonReducer, GetSeason);

SeasonReducer::Value SeasonReducer::Next(const Value& old, StoreAction& action) {
    const Value next = action.Is(StoreActionType::GetSeason) ? Parse(action.answer) : nullptr;
    return next ? next : old;
}
