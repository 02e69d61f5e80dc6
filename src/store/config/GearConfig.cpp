#include "store/config/GearConfig.h"

#include "engine/core/Reflect.h"

#include <algorithm>

REFLECT(GearConfig::StatChange) {
    FIELDS(id, stat, level, change);
}
REFLECT(GearConfig::SuccessRate) {
    FIELDS(id, level, rate);
}
REFLECT(GearConfig::CraftCost) {
    FIELDS(type, level, dust, gem);
}
REFLECT(GearConfig::UpgradeCost) {
    FIELDS(fromLevel, itemType, itemId, amount);
}
REFLECT(GearConfig) {
    FIELDS(enable, bonus, stats, successRates, craftCosts, upgradeCosts);
}

GearConfig::GearConfig() {
    // By level, from the first on.
    const struct {
        const char* id;
        const char* stat;
        int changes[10];
    } statTable[] = {{"hp", "skill", {-2, -4, -6, -8, -10, -12, -14, -16, -18, -20}},
                     {"hp", "hp", {12, 24, 36, 48, 72, 84, 96, 120, 132, 156}},
                     {"speed", "morale", {-3, -4, -5, -6, -7, -8, -9, -10, -11, -12}},
                     {"speed", "speed", {1, 2, 3, 4, 6, 7, 8, 10, 11, 13}}};
    for (const auto& [id, stat, changes] : statTable) {
        int level = 0;
        for (const int change : changes) stats.push_back({id, stat, ++level, change});
    }
    for (const char* id : {"hp", "speed"}) {
        int level = 0;
        for (const double rate : {100, 90, 80, 70, 0}) successRates.push_back({id, ++level, rate});
    }
    craftCosts = {{"hp", 1, 500, 20},     {"hp", 2, 1200, 42},     {"hp", 3, 2800, 88},
                  {"hp", 4, 8000, 200},   {"speed", 1, 750, 20},   {"speed", 2, 1800, 42},
                  {"speed", 3, 4200, 88}, {"speed", 4, 12000, 200}};
    for (int level = 1; level <= 4; ++level) upgradeCosts.push_back({level, "currency", "gem", 20});
}

double GearConfig::GetSuccessRate(const std::string& type, int level) const {
    const auto found = std::ranges::find_if(
        successRates, [&](const SuccessRate& one) { return one.id == type && one.level == level; });
    return found == successRates.end() ? 0 : std::max(found->rate, 0.0);
}

GearConfig::CraftCost GearConfig::GetCraftCost(const std::string& type, int level) const {
    const auto found = std::ranges::find_if(
        craftCosts, [&](const CraftCost& one) { return one.type == type && one.level == level; });
    return found == craftCosts.end() ? CraftCost{type, level} : *found;
}

const GearConfig::UpgradeCost* GearConfig::FindUpgradeCost(int fromLevel) const {
    const auto found = std::ranges::find(upgradeCosts, fromLevel, &UpgradeCost::fromLevel);
    return found == upgradeCosts.end() ? nullptr : &*found;
}

int GearConfig::GetHighestCraftLevel() const {
    constexpr int last = 100; // a level beyond is a mistake in the configuration
    int highest = 0;
    for (const CraftCost& one : craftCosts) highest = std::max(highest, one.level);
    return std::min(highest, last);
}

int GearConfig::GetHighestUpgradeLevel() const {
    int highest = 0;
    for (const UpgradeCost& one : upgradeCosts) highest = std::max(highest, one.fromLevel);
    return highest;
}
