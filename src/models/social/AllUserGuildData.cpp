/*
 * Maps each player's guild and role to data, and returns them as a copy that callers may keep.
 */
#include "models/social/AllUserGuildData.h"

#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "models/StateModel.h"

REFLECT(UserGuild) {
    FIELD(guildID).Key("id");
    // Either key fills guildID when reading; when writing, only "id" is used.
    FIELD(guildID).OnlyRead(); // some servers use this key
    FIELDS(role, updatedAt);
}
REFLECT(AllUserGuildData) {
    FIELDS(map);
}

bool UserGuild::IsOutdated(int timeout) const {
    return StateModel::IsOutdated(updatedAt, timeout);
}

UserGuild AllUserGuildData::Get(const std::string& address) const {
    // The map's keys must be in lower case, or this lookup misses them.
    const UserGuild* found = map.Find(Letters::Lower(address));
    return found ? *found : UserGuild();
}
