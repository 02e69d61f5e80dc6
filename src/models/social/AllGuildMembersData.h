#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/social/GuildRole.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct GuildMember {
    /// What a muted member may not do.
    static constexpr const char* send_message = "send_message";

    std::string guildID;
    std::string clientID; ///< In lower case.
    std::string role = GuildRole::intern;
    int cp = 0; ///< Contribution points.
    int gp = 0; ///< Guild points.
    std::string state;
    std::vector<std::string> revokes; ///< Rights that were withdrawn.
    Date lastTimeOnline = Date::Now();
    Date joinedAt = Date::Now();

    bool IsMuted() const;
    /// By the servers' time.
    bool IsOnline() const;
    /// Only some days after joining, as the guilds' configuration says. Days begin at midnight in UTC.
    bool CanGainGP(int afterDays) const;
    bool CanAssign() const { return GuildRole::IsLeader(role); }
};

/// The members of one guild.
struct GuildMembersData {
    std::vector<GuildMember> items;
    Date updatedAt;

    /// None for a player who is no member.
    const GuildMember* Get(std::string_view address) const;
    /// With the time-out of the guilds' configuration.
    bool IsOutdated(int timeout) const;
};

class AllGuildMembersData : public ResponseData {
public:
    using Members = std::shared_ptr<const GuildMembersData>;

    std::string_view GetName() const override { return "AllGuildMembersData"; }

    /// By guild.
    OrderedMap<std::string, Members> map;

    /// Without members for a guild that isn't known.
    Members Get(const std::string& guildID) const;
};
