#pragma once

#include "engine/core/OrderedMap.h"

#include <string>
#include <vector>

/// What players may choose when they make a tournament.
struct TournamentConfig {
    /// The amounts that may be put up, and the percentage of them that reaches the winners.
    struct RewardPool {
        int min = 0;
        int max = 0;
        int step = 0;
        int percent = 0;
    };

    bool cancelable = false;
    int defaultElo = 1200;
    // Seconds
    int cacheMemberTimeout = 120;
    int cacheTourTimeout = 120;

    std::vector<int> capacityOptions = {5, 10, 20, 50, 100, 200, 500};
    // Minutes
    std::vector<int> lengthOptions = {30, 60, 120, 240, 480, 600, 720, 1440};
    std::vector<int> registerTimeOptions = {15, 30, 60, 120, 240, 480, 600, 720, 1440};
    /// By currency.
    OrderedMap<std::string, RewardPool> rewardPools = {{"gold", {100, 100'000, 100, 80}},
                                                       {"zlt_ex", {100, 500'000, 100, 90}},
                                                       {"mvkx_ex", {1000, 500'000, 1000, 95}}};
};
