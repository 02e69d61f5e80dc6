#include "store/slices/ColiseumStateReducer.h"

#include "store/config/AccountMode.h"

#include <algorithm>

SLICE(ColiseumStateReducer, GetColiseum);

/// A new order is all that another one changes.
static bool ContainsChange(const StoreAction& action) {
    const bool hasTeam = !action.answer["team"].IsNone();
    const bool hasStatus = !action.answer["sessionStatus"].IsNone();
    const bool needsStatus = !action.Is(StoreActionType::ColiseumUpdateTeamPosition);
    return hasTeam && (hasStatus || !needsStatus);
}

ColiseumStateReducer::Value ColiseumStateReducer::Next(const Value& old, StoreAction& action) {
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::ColiseumCheck:
    case StoreActionType::ColiseumCreateSession:
    case StoreActionType::ColiseumSolveCursed:
    case StoreActionType::ColiseumUpdateTeamPosition: {
        if (action.IsChange() && !ContainsChange(action)) action.saysTooLittle = true;
        // A new session has nothing of the last. The answer to a later change may tell only some of it.
        const bool isNewSession = action.Is(StoreActionType::ColiseumCreateSession);
        if (isNewSession && action.answer["team"].IsNone()) return old;
        const bool isComplete = isNewSession || action.Is(StoreActionType::ColiseumCheck);
        const auto next = isComplete ? Parse(action.answer) : Parse(action.answer, *old);
        if (!next) return old;
        std::ranges::replace(next->sessionStatus, '_', '-'); // servers write both
        // What the last session came to doesn't count for the next.
        if (ColiseumStatus::IsRenewable(next->sessionStatus)) {
            next->win = 0;
            next->lose = 0;
        }
        if (AccountMode::IsWeb2Mode()) next->Cleanup();
        return next;
    }
    case StoreActionType::GetPlayerStats: { // at the first sign-in the account's kind comes after the session
        if (!AccountMode::IsWeb2Mode()) return old;
        const auto next = std::make_shared<ColiseumData>(*old);
        next->Cleanup();
        return next->ticketInfo.Count() < old->ticketInfo.Count() ? next : old;
    }
    default:
        return old;
    }
}
