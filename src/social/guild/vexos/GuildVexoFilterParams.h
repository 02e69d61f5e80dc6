#pragma once

#include "app/constants/CharacterClass.h"
#include "engine/core/Callback.h"
#include "models/social/GuildVexosData.h"

#include <string>
#include <vector>

/// Which Vexos a list of the guild's shows. What is empty lets all through.
struct GuildVexoFilterParams {
    std::vector<std::string> statuses; ///< As GuildVexo::GetUiStatus tells them.
    std::vector<CharacterClass> classes;
    std::vector<std::string> collections; ///< One of them is enough, in any letter case.

    bool Match(const VexoData& vexo) const;
    /// Of one whose genes are known.
    bool Match(const GuildVexo& record) const;
    bool IsEmpty() const { return statuses.empty() && classes.empty() && collections.empty(); }
};

/// What ViewNames::GuildVexoFilter is opened with.
struct GuildVexoFilterData {
    bool withStatus = false;
    GuildVexoFilterParams paras = {};
    /// Told once the player has applied another one.
    Callback<const GuildVexoFilterParams&> callback = {};
};
