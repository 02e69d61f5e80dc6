/*
 * Declares the friend slice, whose Next handles both full lists and changes to single friendships.
 */
#pragma once

#include "models/social/FriendData.h"
#include "store/slices/SliceReducer.h"

/// The player's friends.
class FriendStateReducer final : public SliceReducer<FriendStateReducer, FriendData> {
public:
    static constexpr const char* key = "-friendStateV2";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
