#pragma once

#include "models/LoginData.h"
#include "store/slices/SliceReducer.h"

/// Who the player is, and the tokens that requests carry.
class LoginStateReducer final : public SliceReducer<LoginStateReducer, LoginData> {
public:
    static constexpr const char* key = "-loginState";
    static constexpr bool isPersonal = false; // it tells the others who the player is

    Slice Reduce(const Slice& old, StoreAction& action) override;

private:
    Value Next(const Value& old, StoreAction& action) override;

    static Value TakeAccountToken(const Value& old, StoreAction& action);
    static Value TakeGameToken(const Value& old, StoreAction& action);
    static Value TakeZemboToken(const Value& old, const std::string& token);
    static Value ForgetToken(const Value& old, const std::string& name);
};
