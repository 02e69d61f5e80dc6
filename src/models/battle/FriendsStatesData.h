#pragma once

#include "engine/core/OrderedMap.h"
#include "models/battle/MyStatesData.h"

/// What a friend is doing.
struct FriendStatesData {
    std::string playerID;
    MMState state = MMState::Waiting;
    /// The battle server, if the friend is fighting against another player; otherwise empty.
    std::string serverIp;
    std::int64_t lastTimeOnline = 0; ///< in Unix seconds
    bool isOnline = false;
};

struct FriendsStatesData {
    /// By player id.
    OrderedMap<std::string, FriendStatesData> friends;

    /// Empty if the response can't be read, or if it lists a player twice.
    static std::optional<FriendsStatesData> FromJson(const Json& answer);
};
