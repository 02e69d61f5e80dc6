#pragma once

#include "models/social/GuildVexosData.h"

enum class DelegationStatus { standby, assigned };

/// A creature that the guild can assign to one of its members.
struct GuildDelegatedVexo {
    int fighterID = 0;
    std::string ownerID;
    DelegationStatus status = DelegationStatus::standby;
    std::string assignedTo; ///< the member's id; empty on standby
    /// Empty until its genes are known.
    std::optional<VexoData> vexo;

    /// Converts it to a creature that a member lends, for views that show both kinds.
    GuildVexo ToGuildVexo() const;
    bool IsAssignedToMe(const LoginData& me) const;
};

class GuildDelegatedVexosData : public PagedResponse {
public:
    std::string_view GetName() const override { return "GuildDelegatedVexosData"; }

    std::vector<GuildDelegatedVexo> items;
    Date updatedAt;

    /// Null if the guild doesn't have the creature.
    const GuildDelegatedVexo* Get(int id) const;
    bool IsOutdated() const;
    /// Appends the creatures that only `old` has.
    void MergeOld(const GuildDelegatedVexosData& old);
};
