#pragma once

#include "engine/core/Callback.h"
#include "models/economy/ArtifactsData.h"
#include "models/economy/CurrencyAmount.h"
#include "models/economy/RewardItem.h"

#include <string>
#include <vector>

/// What ViewNames::RewardPopup is opened with: all that the player has won, of any kind.
struct RewardPopupData {
    /// Without success there are no rays and no confetti.
    bool success = true;
    std::string title = {};
    std::string message = {};
    std::string centerMessage = {};
    std::vector<CurrencyAmount> currencies = {};
    std::vector<ArtifactItem> artifacts = {};
    std::vector<RewardInfo> others = {};
    int bonusSpin = 0; ///< Turns of the wheel.
    Callback<> onHidden = {};
};
