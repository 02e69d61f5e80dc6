#pragma once

#include "engine/core/OrderedMap.h"

#include <string>
#include <vector>

/// The options for players who create a tournament
struct TournamentConfig {
    /// The amounts that the host can choose, and the percentage of them that the winners get.
    struct RewardPool {
        int min = 0;
        int max = 0;
        int step = 0;
        int percent = 0;
    };

    bool cancelable = false;
    int defaultElo = 1200;
    // In seconds
    int cacheMemberTimeout = 120;
    int cacheTourTimeout = 120;

    std::vector<int> capacityOptions = {5, 10, 20, 50, 100, 200, 500};
    // In minutes
    std::vector<int> lengthOptions = {30, 60, 120, 240, 480, 600, 720, 1440};
    std::vector<int> registerTimeOptions = {15, 30, 60, 120, 240, 480, 600, 720, 1440};
    /// By currency
    OrderedMap<std::string, RewardPool> rewardPools = {{"gold", {100, 100'000, 100, 80}},
                                                       {"zlt_ex", {100, 500'000, 100, 90}},
                                                       {"mvkx_ex", {1000, 500'000, 1000, 95}}};
};
