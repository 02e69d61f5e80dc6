#pragma once

#include "engine/core/OrderedMap.h"
#include "models/ResponseData.h"

#include <cstdint>
#include <string>

/// When friends were last online.
class FriendOnlineData : public ResponseData {
public:
    std::string_view GetName() const override { return "FriendOnlineData"; }

    /// Times by player id.
    OrderedMap<std::string, std::int64_t> entries;

    /// Adds times, and replaces those of players that are already in the list.
    FriendOnlineData& Append(const OrderedMap<std::string, std::int64_t>& times);
    /// Adds the players that only `old` has.
    void MergeOld(const FriendOnlineData& old);

    /// Returns 0 if it isn't known.
    std::int64_t GetLastTimeOnline(const std::string& clientId) const;
};
