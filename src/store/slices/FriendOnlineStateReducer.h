#pragma once

#include "models/social/FriendOnlineData.h"
#include "store/slices/SliceReducer.h"

/// When friends were last online. Only the stored one fills it.
class FriendOnlineStateReducer final : public SliceReducer<FriendOnlineStateReducer, FriendOnlineData> {
public:
    static constexpr const char* key = "-friendOnlineState";

private:
    Value Next(const Value& old, StoreAction&) override { return old; }
};
