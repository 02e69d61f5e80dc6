#pragma once

#include "models/social/FriendOnlineData.h"
#include "store/slices/SliceReducer.h"

/// When friends were last online. No action changes this slice; it is only restored from its saved copy.
class FriendOnlineStateReducer final : public SliceReducer<FriendOnlineStateReducer, FriendOnlineData> {
public:
    static constexpr const char* key = "-friendOnlineState";

private:
    Value Next(const Value& old, StoreAction&) override { return old; }
};
