#pragma once

#include "engine/core/OrderedMap.h"
#include "models/battle/MyStatesData.h"

/// What a friend is doing.
struct FriendStatesData {
    std::string playerID;
    MMState state = MMState::Waiting;
    /// The server of the battle against another player; empty outside one.
    std::string serverIp;
    std::int64_t lastTimeOnline = 0; ///< Unix seconds.
    bool isOnline = false;
};

struct FriendsStatesData {
    /// By player.
    OrderedMap<std::string, FriendStatesData> friends;

    /// None for an answer that is none, or that lists somebody twice.
    static std::optional<FriendsStatesData> FromJson(const Json& answer);
};
