/*
 * Maps guilds to data keys and looks them up by id. Lookups share the stored guild instead of
 * copying it, so a caller's guild stays alive even if its map entry is replaced.
 */
#include "models/social/AllGuildData.h"

#include "engine/core/Reflect.h"
#include "models/StateModel.h"

REFLECT(GuildData, GameProfile::Guild) {
    FIELDS(description, countryCode, memberLimits, memberCounts, xps, level, passwordRequired);
    // Taken from incoming data, but left out when a guild is written.
    FIELD(password).OnlyRead();
    FIELD(cp).Key("totalContributionPoints");
    FIELD(gp).Key("totalGuildPoints");
    FIELDS(verified, rank, reward, updatedAt);
}
REFLECT(AllGuildData) {
    FIELDS(map);
}

GuildData::GuildData()
    : GameProfile::Guild{.avatar = "default", .banner = "beast"} {}

bool GuildData::IsOutdated(int timeout) const {
    return StateModel::IsOutdated(updatedAt, timeout);
}

AllGuildData::Guild AllGuildData::Get(const std::string& guildID) const {
    // Without an id, callers get the defaults, such as level 1, 60 places and rank -1, and needn't
    // check for null.
    if (guildID.empty()) return std::make_shared<GuildData>();
    const Guild* found = map.Find(guildID);
    return found ? *found : nullptr;
}
