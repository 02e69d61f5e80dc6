#pragma once

#include "engine/core/OrderedMap.h"

#include <string>

/// What guilds cost and allow. Amounts are in stored units, and are shown in place of their texts.
struct GuildConfig {
    int createCost = 8000;
    std::string createCostStr = "8";
    std::string createCurrency = "mvkx";
    int borrowCost = 20;
    std::string borrowCostStr = "20";
    std::string borrowCurrency = "gold";

    /// Creatures that a member may lend to the pool, and that may be assigned to one.
    int maxLend = 6;
    int maxAssign = 3;

    int gpPerVexo = 1;
    int maxGpFromSupport = 3;
    int gainGPAfterJoinDays = 2;

    // By currency: how many gifts a member may get and give in a day, and how large one is.
    OrderedMap<std::string, int> donationInCaps = {{"gold", 15}, {"zlt", 15}, {"zlt_ex", 15}};
    OrderedMap<std::string, int> donationOutCaps = {{"gold", 9999}, {"zlt", 9999}, {"zlt_ex", 9999}};
    OrderedMap<std::string, int> donationAmounts = {{"gold", 10}, {"zlt", 10}, {"zlt_ex", 10}};

    // Seconds after which each is fetched anew.
    int cacheUserGuildTimeout = 120;
    int cacheGuildTimeout = 60;
    int cacheVexoTimeout = 120;
    int cacheMemberTimeout = 120;
    int cacheConfigTimeout = 360;
    int cacheDonationTimeout = 120;

    /// The folders of the guilds' pictures.
    std::string avatarUrl;
    std::string bannerUrl;

    GuildConfig();
};
