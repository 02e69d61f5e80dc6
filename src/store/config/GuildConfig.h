#pragma once

#include "engine/core/OrderedMap.h"

#include <string>

/// Costs and limits of guilds. Amounts are in stored units. Screens format them and ignore the `…Str` texts.
struct GuildConfig {
    int createCost = 8000;
    std::string createCostStr = "8";
    std::string createCurrency = "mvkx";
    int borrowCost = 20;
    std::string borrowCostStr = "20";
    std::string borrowCurrency = "gold";

    /// How many creatures a member may lend to the guild, and how many may be assigned to a member
    int maxLend = 6;
    int maxAssign = 3;

    int gpPerVexo = 1;
    int maxGpFromSupport = 3;
    int gainGPAfterJoinDays = 2;

    // By currency: how many donations a member may receive and give per day, and the size of one.
    OrderedMap<std::string, int> donationInCaps = {{"gold", 15}, {"zlt", 15}, {"zlt_ex", 15}};
    OrderedMap<std::string, int> donationOutCaps = {{"gold", 9999}, {"zlt", 9999}, {"zlt_ex", 9999}};
    OrderedMap<std::string, int> donationAmounts = {{"gold", 10}, {"zlt", 10}, {"zlt_ex", 10}};

    // Seconds until each kind of data is loaded again
    int cacheUserGuildTimeout = 120;
    int cacheGuildTimeout = 60;
    int cacheVexoTimeout = 120;
    int cacheMemberTimeout = 120;
    int cacheConfigTimeout = 360;
    int cacheDonationTimeout = 120;

    /// Addresses of the folders with the guilds' pictures
    std::string avatarUrl;
    std::string bannerUrl;

    GuildConfig();
};
