#pragma once

#include "app/util/NumberAbbreviationTable.h"
#include "store/config/AccountMode.h"
#include "store/config/ChatConfig.h"
#include "store/config/ChestConfig.h"
#include "store/config/CommonConfig.h"
#include "store/config/CurrencyConfig.h"
#include "store/config/DynamicUiConfig.h"
#include "store/config/GearConfig.h"
#include "store/config/GuildConfig.h"
#include "store/config/ReputationConfig.h"
#include "store/config/TournamentConfig.h"
#include "store/config/WikiConfig.h"

#include <optional>
#include <string>
#include <vector>

struct BattlePassConfig {
    bool premiumEnable = false;
    std::string urlBg = "addressable://vintrel_customtextures/bg_battle_pass";
    std::string bonusBanner = "season-8";
};

struct HomeConfig {
    bool showTier = true;
    std::string urlBg;
};

struct WheelConfig {
    bool enable = true;
};

struct ColiseumConfig {
    std::vector<int> rewards = {15,   25,   120,  200,  300,  400,  500,  1000,
                                1500, 2000, 3000, 4500, 6000, 8000, 10000};
    int maxSession = 2;
    int maxChest = 2;
};

struct MiniTourConfig {
    /// The reward icons of each league. The key is the highest number of points for which an icon is shown,
    /// the value is the icon's number.
    OrderedMap<std::string, OrderedMap<int, int>> rewardIcons = {{"newbie", {{2, 1}, {3, 2}, {99, 3}}},
                                                                 {"pro", {{1, 2}, {2, 3}, {99, 4}}},
                                                                 {"master", {{3, 3}, {6, 4}, {99, 5}}}};
};

/// The advertisement on the home screen
struct BannerConfig {
    std::string url;
    std::string image;
    std::string text;
    std::optional<WikiConfig> wiki;
};

struct LotteryConfig {
    std::string url;
    std::string extraMessage = "Rewards for TOP 4:";
    /// The featured creatures and their collections
    OrderedMap<int, std::string> vexos = {
        {2173, "Origin"}, {95595, "Japan"}, {38884, "Japan"}, {24087, "Japan"}};

    LotteryConfig();
};

struct OnboardConfig {
    int minClass = 1;
    int maxClass = 2;
    std::string chooseClassMsg = "Choose maximum 2 classes that you like!";
};

struct BracketConfig {
    bool homeButton = false;
    bool hiddenKeys = true;
};

struct QuestConfig {
    bool mysticQuest = false;
};

/// Switches, limits, costs and texts of all features, in one section for each feature. All have built-in
/// values, and the remote configuration replaces only those that it contains:
///
///     if (RemoteConfigRoot::Current().wheel.enable) ShowWheel();
struct RemoteConfigRoot {
    BattlePassConfig battlePass;
    HomeConfig home;
    CommonConfig common;
    GuildConfig guild;
    TournamentConfig tournament;
    DynamicUiConfig dynamicUi;
    /// Further rows for abbreviating numbers, added after the built-in one. The first matching row is used,
    /// so these only apply to smaller numbers.
    NumberAbbreviationTable extension{.formats = {}};
    WheelConfig wheel;
    ColiseumConfig coliseum;
    ChestConfig chest;
    CurrencyConfig currency;
    MiniTourConfig miniTour;
    AccountMode web2;
    BannerConfig banner;
    WikiConfig wiki;
    ChatConfig chat;
    LotteryConfig lottery;
    OnboardConfig onboard;
    GearConfig gear;
    BracketConfig bracket;
    QuestConfig quest;
    ReputationConfig reputation;

    /// Don't keep the reference: it becomes invalid when the next configuration is loaded.
    static const RemoteConfigRoot& Current();
};
