#pragma once

#include "models/economy/RewardItem.h"

#include <string>
#include <vector>

/// What gears do and cost. There are two, "hp" and "speed".
struct GearConfig {
    /// How a gear of that level changes a creature's stat.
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
        double rate = 0; ///< Percent.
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

    // What the lists say about a gear; the first entry of a kind counts.
    /// Percent; 0 for a gear that can't get any better.
    double GetSuccessRate(const std::string& type, int level) const;
    /// Nothing for one that isn't listed.
    CraftCost GetCraftCost(const std::string& type, int level) const;
    /// None from a level that can't be left.
    const UpgradeCost* FindUpgradeCost(int fromLevel) const;
    int GetHighestCraftLevel() const;
    int GetHighestUpgradeLevel() const;
};
