#pragma once

#include "engine/core/Callback.h"
#include "models/modes/TournamentsData.h"
#include "store/config/TournamentConfig.h"

#include <string>
#include <vector>

// What the pickers of TournamentCreateView are opened with. Who closes one without confirming leaves all as
// it was.

/// For ViewNames::SelectSchema.
struct SelectSchemaViewData {
    std::vector<RewardSchema> schemas = {};
    Callback<const std::vector<RewardSchema>&> callback = {};
};

/// For ViewNames::SelectReward.
struct SelectRewardViewData {
    CurrencyAmount preset;
    OrderedMap<std::string, TournamentConfig::RewardPool> currencies = {};
    /// Only whole numbers of what players see.
    bool wholeNumbers = false;
    Callback<const CurrencyAmount&> callback = {};
};

/// For ViewNames::SelectRange.
struct SelectRangeViewData {
    int from = 0;
    int to = 4000;
    // What either may be.
    int min = 0;
    int max = 6000;
    Callback<int, int> callback = {};
};
