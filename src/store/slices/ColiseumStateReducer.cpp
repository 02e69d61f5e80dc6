#include "store/slices/ColiseumStateReducer.h"

#include "store/config/AccountMode.h"

SLICE(ColiseumStateReducer, GetColiseum);

ColiseumStateReducer::Value ColiseumStateReducer::Next(const Value& old, StoreAction& action) {
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::ColiseumCheck:
    case StoreActionType::ColiseumCreateSession:
    case StoreActionType::ColiseumSolveCursed:
    case StoreActionType::ColiseumUpdateTeamPosition: {
        const auto next = Parse(action.answer);
        if (!next) return old;
        // What the last session came to doesn't count for the next.
        if (ColiseumStatus::IsRenewable(next->sessionStatus)) next->win = next->lose = 0;
        if (AccountMode::IsWeb2Mode()) next->Cleanup();
        return next;
    }
    default:
        return old;
    }
}
