/*
 * Declares the slice that holds one bracket and computes its successor from the old value and an
 * action.
 */
#pragma once

#include "models/modes/BracketData.h"
#include "store/slices/SliceReducer.h"

/// The tournament from the bracket service
class BracketReducer final : public SliceReducer<BracketReducer, BracketData> {
public:
    static constexpr const char* key = "-bracket.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
