#pragma once

#include "app/constants/CharacterClass.h"
#include "engine/core/Callback.h"
#include "models/social/GuildVexosData.h"

#include <string>
#include <vector>

/// A filter for lists of the guild's Vexos. An empty criterion matches all.
struct GuildVexoFilterParams {
    std::vector<std::string> statuses; ///< as returned by GuildVexo::GetUiStatus
    std::vector<CharacterClass> classes;
    std::vector<std::string> collections; ///< in any letter case; a Vexo needs only one of them

    bool Match(const VexoData& vexo) const;
    /// Also checks the status. The record must have its genes.
    bool Match(const GuildVexo& record) const;
    bool IsEmpty() const { return statuses.empty() && classes.empty() && collections.empty(); }
};

/// The data for ViewNames::GuildVexoFilter.
struct GuildVexoFilterData {
    bool withStatus = false;
    GuildVexoFilterParams paras = {};
    /// Gets the new filter when the player applies it.
    Callback<const GuildVexoFilterParams&> callback = {};
};
