#pragma once

#include "engine/core/Callback.h"
#include "models/creatures/VexoData.h"

#include <string>
#include <vector>

/// The arguments of ViewNames::MyVexos, which shows the player's Vexos and can let the player pick one.
struct MyVexosArgs {
    /// If it isn't empty, these are shown instead of the player's own.
    std::vector<VexoData> vexos = {};
    /// The ids of the player's own Vexos that aren't shown, such as those that are already in the team.
    std::vector<std::string> ignoreIds = {};
    /// Whether to show Vexos that the player lends to the guild.
    bool includeUnusable = true;
    /// If set, the player can pick a Vexo, whose id is passed.
    Callback<const std::string&> onSelect = {};
    Callback<> onHidden = {};
};
