#pragma once

#include "models/economy/RewardItem.h"

#include <string>
#include <vector>

/// Effects and costs of the two kinds of gears, "hp" and "speed"
struct GearConfig {
    /// How a gear with this level changes one of a creature's stats
    struct StatChange {
        std::string id;
        std::string stat;
        int level = 0;
        int change = 0;

        /// "+12", "-4" or "0".
        std::string GetText() const { return (change > 0 ? "+" : "") + std::to_string(change); }
    };
    struct SuccessRate {
        std::string id;
        int level = 0;
        double rate = 0; ///< In percent
    };
    struct CraftCost {
        std::string type;
        int level = 0;
        int dust = 0;
        int gem = 0;
    };
    struct UpgradeCost {
        int fromLevel = 0;
        std::string itemType;
        std::string itemId;
        int amount = 0;

        RewardItem ToRewardItem() const { return {itemType, itemId, amount}; }
    };

    bool enable = true;
    int bonus = 5;
    std::vector<StatChange> stats;
    std::vector<SuccessRate> successRates;
    std::vector<CraftCost> craftCosts;
    std::vector<UpgradeCost> upgradeCosts;

    GearConfig();

    // These look up values in the lists. The first match is used.
    /// In percent; 0 if the gear can't be improved further.
    double GetSuccessRate(const std::string& type, int level) const;
    /// Costs nothing if the gear isn't listed.
    CraftCost GetCraftCost(const std::string& type, int level) const;
    /// Null if gears with this level can't be upgraded.
    const UpgradeCost* FindUpgradeCost(int fromLevel) const;
    int GetHighestCraftLevel() const;
    int GetHighestUpgradeLevel() const;
};
