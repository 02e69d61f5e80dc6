#pragma once

#include "engine/core/Callback.h"
#include "models/creatures/VexoData.h"

#include <string>
#include <vector>

/// What ViewNames::MyVexos is opened with: the player's Vexos to look at, or to pick one from.
struct MyVexosArgs {
    /// Shown in place of the player's own.
    std::vector<VexoData> vexos = {};
    /// Never shown, such as who is in the team already.
    std::vector<std::string> ignoreIds = {};
    /// False leaves out those that the player lends to the guild.
    bool includeUnusable = true;
    /// Lets the player pick one. Told its id.
    Callback<const std::string&> onSelect = {};
    Callback<> onHidden = {};
};
