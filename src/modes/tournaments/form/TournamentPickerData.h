#pragma once

#include "engine/core/Callback.h"
#include "models/modes/TournamentsData.h"
#include "store/config/TournamentConfig.h"

#include <string>
#include <vector>

// The data for the views in which the host chooses values for TournamentCreateView. The callbacks are only
// called if the host confirms.

/// For ViewNames::SelectSchema.
struct SelectSchemaViewData {
    std::vector<RewardSchema> schemas = {};
    Callback<const std::vector<RewardSchema>&> callback = {};
};

/// For ViewNames::SelectReward.
struct SelectRewardViewData {
    CurrencyAmount preset;
    OrderedMap<std::string, TournamentConfig::RewardPool> currencies = {};
    /// Whether the displayed amount has to be a whole number.
    bool wholeNumbers = false;
    Callback<const CurrencyAmount&> callback = {};
};

/// For ViewNames::SelectRange.
struct SelectRangeViewData {
    int from = 0;
    int to = 4000;
    // The limits of both values
    int min = 0;
    int max = 6000;
    Callback<int, int> callback = {};
};
