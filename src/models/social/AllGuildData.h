#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"
#include "models/GameProfile.h"
#include "models/ResponseData.h"
#include "models/economy/CurrencyAmount.h"

#include <memory>
#include <optional>
#include <string>

/// A guild: the badge that profiles show of it, and all else.
struct GuildData : GameProfile::Guild {
    std::string description;
    std::string countryCode = "VN";
    int memberLimits = 60;
    int memberCounts = 0;
    int xps = 0;
    int level = 1;
    bool passwordRequired = false;
    std::string password;
    int cp = 0; ///< What its members have contributed.
    int gp = 0; ///< Their guild points.
    bool verified = false;
    int rank = -1; ///< In the season; -1 without one.
    std::optional<CurrencyAmount> reward;
    Date updatedAt;

    GuildData();

    /// With the time-out of the guilds' configuration.
    bool IsOutdated(int timeout) const;
};

/// All guilds met so far.
class AllGuildData : public ResponseData {
public:
    using Guild = std::shared_ptr<const GuildData>;

    std::string_view GetName() const override { return "AllGuildData"; }

    OrderedMap<std::string, Guild> map;

    /// None for an unknown guild; an empty one for an empty id.
    Guild Get(const std::string& guildID) const;
};
