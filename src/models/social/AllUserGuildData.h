#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/social/GuildRole.h"

#include <string>

/// The guild that a player belongs to, and what the player may do there.
struct UserGuild {
    std::string guildID; ///< empty if the player has no guild
    std::string role = GuildRole::intern;
    Date updatedAt;

    bool HasGuild() const { return !guildID.empty(); }
    /// `timeout` comes from the guild config.
    bool IsOutdated(int timeout) const;

    bool CanKick() const { return GuildRole::IsLeader(role); }
    bool CanChangeRole() const { return GuildRole::IsLeader(role); }
    bool CanMute() const { return GuildRole::IsLeader(role); }
    bool CanAssign() const { return GuildRole::IsLeader(role); }
    bool CanEditGuild() const { return role == GuildRole::owner; }
    bool CanDelete() const { return role == GuildRole::owner; }
    bool CanManageTreasury() const { return role == GuildRole::owner; }
    bool CanLeave() const { return role != GuildRole::owner; }
    bool CanChat() const { return role != GuildRole::intern; }
};

/// The guilds of all players loaded so far, including the player's own.
class AllUserGuildData : public ResponseData {
public:
    std::string_view GetName() const override { return "AllUserGuildData"; }

    /// By player id, in lower case.
    OrderedMap<std::string, UserGuild> map;

    /// Returns a record without a guild for an unknown player. `address` may be in any case.
    UserGuild Get(const std::string& address) const;
};
