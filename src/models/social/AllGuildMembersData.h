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
    /// The right that muted members don't have.
    static constexpr const char* send_message = "send_message";

    std::string guildID;
    std::string clientID; ///< in lower case
    std::string role = GuildRole::intern;
    int cp = 0; ///< contribution points
    int gp = 0; ///< guild points
    std::string state;
    std::vector<std::string> revokes; ///< rights that the member has lost
    Date lastTimeOnline = Date::Now();
    Date joinedAt = Date::Now();

    bool IsMuted() const;
    /// Whether the member was online within the last minute, by the server's time.
    bool IsOnline() const;
    /// Whether the member has been in the guild for `afterDays` days, a limit from the guild config. Days
    /// start at midnight UTC.
    bool CanGainGP(int afterDays) const;
    bool CanAssign() const { return GuildRole::IsLeader(role); }
};

/// The members of one guild.
struct GuildMembersData {
    std::vector<GuildMember> items;
    Date updatedAt;

    /// Null if the player isn't a member.
    const GuildMember* Get(std::string_view address) const;
    /// `timeout` comes from the guild config.
    bool IsOutdated(int timeout) const;
};

class AllGuildMembersData : public ResponseData {
public:
    using Members = std::shared_ptr<const GuildMembersData>;

    std::string_view GetName() const override { return "AllGuildMembersData"; }

    /// By guild id.
    OrderedMap<std::string, Members> map;

    /// Returns an empty list for an unknown guild.
    Members Get(const std::string& guildID) const;
};
