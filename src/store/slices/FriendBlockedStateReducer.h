#pragma once

#include "models/social/FriendBlockedData.h"
#include "store/slices/SliceReducer.h"

/// The players that the player has blocked
class FriendBlockedStateReducer final : public SliceReducer<FriendBlockedStateReducer, FriendBlockedData> {
public:
    static constexpr const char* key = "-friendBlockedState";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
