#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"
#include "models/GameProfile.h"
#include "models/ResponseData.h"
#include "models/economy/CurrencyAmount.h"

#include <memory>
#include <optional>
#include <string>

/// A guild. The base class has the part that profiles show.
struct GuildData : GameProfile::Guild {
    std::string description;
    std::string countryCode = "VN";
    int memberLimits = 60;
    int memberCounts = 0;
    int xps = 0;
    int level = 1;
    bool passwordRequired = false;
    std::string password;
    int cp = 0; ///< the contribution points of all members
    int gp = 0; ///< the guild points of all members
    bool verified = false;
    int rank = -1; ///< in the season; -1 if it has none
    std::optional<CurrencyAmount> reward;
    Date updatedAt;

    GuildData();

    /// `timeout` comes from the guild config.
    bool IsOutdated(int timeout) const;
};

/// All guilds loaded so far.
class AllGuildData : public ResponseData {
public:
    using Guild = std::shared_ptr<const GuildData>;

    std::string_view GetName() const override { return "AllGuildData"; }

    OrderedMap<std::string, Guild> map;

    /// Null for an unknown guild, but an empty guild for an empty id.
    Guild Get(const std::string& guildID) const;
};
