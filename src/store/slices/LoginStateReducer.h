/*
 * Declares the login slice, which isn't reset with the personal ones because it decides when those
 * are reset.
 */
#pragma once

#include "models/LoginData.h"
#include "store/slices/SliceReducer.h"

/// The player's ids, and the tokens for requests
class LoginStateReducer final : public SliceReducer<LoginStateReducer, LoginData> {
public:
    static constexpr const char* key = "-loginState";
    static constexpr bool isPersonal = false; // personal slices depend on it

    // Overridden to compare the ids after the base class has reduced the slice, while the personal
    // slices still wait for their turn.
    Slice Reduce(const Slice& old, StoreAction& action) override;

private:
    Value Next(const Value& old, StoreAction& action) override;

    static Value TakeAccountToken(const Value& old, StoreAction& action);
    static Value TakeGameToken(const Value& old, StoreAction& action);
    static Value TakeZemboToken(const Value& old, const std::string& token);
    static Value ForgetToken(const Value& old, const std::string& name);
};
