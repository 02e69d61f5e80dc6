#pragma once

#include "engine/data/Date.h"
#include "models/PagedResponse.h"
#include "models/creatures/VexoData.h"

#include <optional>
#include <string>
#include <vector>

class LoginData;

enum class GuildVexoStatus { coming, free, supporting, wait_to_renew, leaving };

/// A creature that a member lends to the guild, so that it may support another one.
struct GuildVexo {
    int fighterID = 0;
    std::string ownerID;
    std::string borrowerID; ///< Empty while it supports nobody.
    GuildVexoStatus status = GuildVexoStatus::coming;
    Date updatedAt;
    Date validUntil; ///< When its status ends.
    /// None until its genes are known.
    std::optional<VexoData> vexo;

    bool CanGainGp() const;
    /// The status as the player sees it: the name of the status, but "getting_support" for what supports the
    /// player.
    std::string GetUiStatus(const LoginData& me) const;
    bool IsBorrowedByMe(const LoginData& me) const;
    bool IsLendingByMe(const LoginData& me) const;
};

/// All creatures that the members of the player's guild lend.
class GuildVexosData : public PagedResponse {
public:
    std::string_view GetName() const override { return "GuildVexosData"; }

    std::vector<GuildVexo> items;
    Date updatedAt;

    /// A page that says nothing of others is the last.
    GuildVexosData() { metadata.emplace(); }

    /// None for a creature that nobody lends.
    const GuildVexo* Get(int id) const;
    /// With the time-out of the guilds' configuration.
    bool IsOutdated(int timeout) const;
    /// Appends the creatures that only the older value has.
    void MergeOld(const GuildVexosData& old);
};
