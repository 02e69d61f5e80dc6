#pragma once

#include "engine/data/Date.h"
#include "models/PagedResponse.h"
#include "models/creatures/VexoData.h"

#include <optional>
#include <string>
#include <vector>

class LoginData;

enum class GuildVexoStatus { coming, free, supporting, wait_to_renew, leaving };

/// A creature that a member lends to the guild, so that it can support another member.
struct GuildVexo {
    int fighterID = 0;
    std::string ownerID;
    std::string borrowerID; ///< the member whom it supports; may be empty
    GuildVexoStatus status = GuildVexoStatus::coming;
    Date updatedAt;
    Date validUntil; ///< the end of its status
    /// Empty until its genes are known.
    std::optional<VexoData> vexo;

    bool CanGainGp() const;
    /// The status that the player sees: "getting_support" if the creature supports the player, "supporting"
    /// if it is the player's own and supports somebody else, and otherwise the name of `status`.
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

    /// Sets `metadata`, so that PaginationLoader treats a page without pagination as the last one instead
    /// of as invalid.
    GuildVexosData() { metadata.emplace(); }

    /// Null if no member lends the creature.
    const GuildVexo* Get(int id) const;
    /// `timeout` comes from the guild config.
    bool IsOutdated(int timeout) const;
    /// Appends the creatures that only `old` has.
    void MergeOld(const GuildVexosData& old);
};
