#pragma once

#include "models/social/GuildVexosData.h"

enum class DelegationStatus { standby, assigned };

/// A creature that the guild may give to its members.
struct GuildDelegatedVexo {
    int fighterID = 0;
    std::string ownerID;
    DelegationStatus status = DelegationStatus::standby;
    std::string assignedTo; ///< Empty on standby.
    /// None until its genes are known.
    std::optional<VexoData> vexo;

    /// The same as one that a member lends, for views that show both.
    GuildVexo ToGuildVexo() const;
    bool IsAssignedToMe(const LoginData& me) const;
};

class GuildDelegatedVexosData : public PagedResponse {
public:
    std::string_view GetName() const override { return "GuildDelegatedVexosData"; }

    std::vector<GuildDelegatedVexo> items;
    Date updatedAt;

    /// None for a creature that the guild hasn't got.
    const GuildDelegatedVexo* Get(int id) const;
    bool IsOutdated() const;
    /// Appends the creatures that only the older value has.
    void MergeOld(const GuildDelegatedVexosData& old);
};
