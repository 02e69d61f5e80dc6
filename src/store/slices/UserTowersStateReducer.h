#pragma once

#include "models/modes/UserTowersData.h"
#include "store/slices/SliceReducer.h"

/// How far the player has come in the towers.
class UserTowersStateReducer final : public SliceReducer<UserTowersStateReducer, UserTowersData> {
public:
    static constexpr const char* key = "-userTowersState.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
