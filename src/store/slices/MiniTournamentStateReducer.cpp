#include "store/slices/MiniTournamentStateReducer.h"

SLICE(MiniTournamentStateReducer, GetMiniTournament);

MiniTournamentStateReducer::Value MiniTournamentStateReducer::Next(const Value& old, StoreAction& action) {
    const auto next = action.Is(StoreActionType::GetMiniTournament) ? Parse(action.answer) : nullptr;
    if (!next) return old;
    next->updatedAt = Date::Now();
    return next;
}
