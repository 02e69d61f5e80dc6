/*
 * Declares the slice with the player's own floors, apart from the towers themselves, which
 * TowersStateReducer keeps.
 */
#pragma once

#include "models/modes/UserTowersData.h"
#include "store/slices/SliceReducer.h"

/// The player's progress in the towers
class UserTowersStateReducer final : public SliceReducer<UserTowersStateReducer, UserTowersData> {
public:
    static constexpr const char* key = "-userTowersState.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
