#include "store/slices/ColiseumStateReducer.h"

#include "store/config/AccountMode.h"

#include <algorithm>

SLICE(ColiseumStateReducer, GetColiseum);

/// Whether the answer contains what the action has changed: the team and, unless only its order has changed,
/// the session's status.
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
        if (action.IsChange() && !ContainsChange(action)) action.needsReread = true;
        // A new session replaces everything. The answers to later changes may contain only a part of it.
        const bool isNewSession = action.Is(StoreActionType::ColiseumCreateSession);
        if (isNewSession && action.answer["team"].IsNone()) return old;
        const bool isComplete = isNewSession || action.Is(StoreActionType::ColiseumCheck);
        const auto next = isComplete ? Parse(action.answer) : Parse(action.answer, *old);
        if (!next) return old;
        std::ranges::replace(next->sessionStatus, '_', '-'); // some servers send underscores
        // The session has ended, so its results no longer count.
        if (!ColiseumStatus::HasSession(next->sessionStatus)) {
            next->win = 0;
            next->lose = 0;
        }
        if (AccountMode::IsWeb2Mode()) next->Cleanup(); // removes tickets that cost tokens
        return next;
    }
    case StoreActionType::GetPlayerStats: {
        // On the first sign-in, the account type arrives after the session and has to be applied now.
        if (!AccountMode::IsWeb2Mode()) return old;
        const auto next = std::make_shared<ColiseumData>(*old);
        next->Cleanup();
        return next->ticketInfo.Count() < old->ticketInfo.Count() ? next : old;
    }
    default:
        return old;
    }
}
