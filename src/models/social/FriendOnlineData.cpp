#include "models/social/FriendOnlineData.h"

#include "engine/core/Reflect.h"

REFLECT(FriendOnlineData) {
    FIELDS(entries);
}

std::int64_t FriendOnlineData::GetLastTimeOnline(const std::string& clientId) const {
    const std::int64_t* time = entries.Find(clientId);
    return time ? *time : 0;
}
