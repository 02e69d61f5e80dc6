/*
 * Keeps the last online time of each player and combines lists in two ways: Append lets the
 * incoming times win, MergeOld the ones already here.
 */
#include "models/social/FriendOnlineData.h"

#include "engine/core/Reflect.h"
#include "models/StateModel.h"

REFLECT(FriendOnlineData) {
    FIELDS(entries);
}

FriendOnlineData& FriendOnlineData::Append(const OrderedMap<std::string, std::int64_t>& times) {
    // Indexing adds a missing player and overwrites a known one.
    for (const auto& [player, time] : times) entries[player] = time;
    return *this;
}

void FriendOnlineData::MergeOld(const FriendOnlineData& old) {
    StateModel::AddMissing(entries, old.entries);
}

std::int64_t FriendOnlineData::GetLastTimeOnline(const std::string& clientId) const {
    const std::int64_t* time = entries.Find(clientId);
    return time ? *time : 0;
}
