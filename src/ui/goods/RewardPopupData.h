#pragma once

#include "engine/core/Callback.h"
#include "models/economy/ArtifactsData.h"
#include "models/economy/CurrencyAmount.h"
#include "models/economy/RewardItem.h"

#include <string>
#include <vector>

/// The arguments of ViewNames::RewardPopup: everything that the player has won.
struct RewardPopupData {
    /// If false, there are no rays and no confetti.
    bool success = true;
    std::string title = {};
    std::string message = {};
    std::string centerMessage = {};
    std::vector<CurrencyAmount> currencies = {};
    std::vector<ArtifactItem> artifacts = {};
    std::vector<RewardInfo> others = {};
    int bonusSpin = 0; ///< Extra spins of the lucky wheel.
    Callback<> onHidden = {};
};
