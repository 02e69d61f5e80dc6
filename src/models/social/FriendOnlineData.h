#pragma once

#include "engine/core/OrderedMap.h"
#include "models/ResponseData.h"

#include <cstdint>
#include <string>

/// When friends were last online.
class FriendOnlineData : public ResponseData {
public:
    std::string_view GetName() const override { return "FriendOnlineData"; }

    /// By player.
    OrderedMap<std::string, std::int64_t> entries;

    /// Newer times take the place of older ones.
    FriendOnlineData& Append(const OrderedMap<std::string, std::int64_t>& times);
    /// Adds the players that only the older value has.
    void MergeOld(const FriendOnlineData& old);

    /// 0 when that isn't known.
    std::int64_t GetLastTimeOnline(const std::string& clientId) const;
};
