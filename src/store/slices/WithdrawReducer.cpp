/*
 * Replaces the whole history with a readable answer to GetWithdrawHistory and otherwise keeps the
 * old one.
 */
#include "store/slices/WithdrawReducer.h"

SLICE(WithdrawReducer, GetWithdrawHistory);

WithdrawReducer::Value WithdrawReducer::Next(const Value& old, StoreAction& action) {
    const Value next = action.Is(StoreActionType::GetWithdrawHistory) ? Parse(action.answer) : nullptr;
    return next ? next : old;
}
