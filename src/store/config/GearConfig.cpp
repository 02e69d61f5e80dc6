/*
 * Fills the gear tables with built-in values and looks up effects, rates and costs in them. The
 * constructor runs first, and the remote configuration can then replace the lists, so the lookups
 * don't rely on a row being there: a missing one gives a rate of 0, a cost of 0 or null. The
 * highest levels are worked out from the rows at each call.
 */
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
    // Each gear has one stat that it lowers and one that it raises. The array index is the level
    // minus 1: an "hp" gear at level 3 has -6 for "skill" and +36 for "hp".
    const struct {
        const char* id;
        const char* stat;
        int changesByLevel[10];
    } statTable[] = {{"hp", "skill", {-2, -4, -6, -8, -10, -12, -14, -16, -18, -20}},
                     {"hp", "hp", {12, 24, 36, 48, 72, 84, 96, 120, 132, 156}},
                     {"speed", "morale", {-3, -4, -5, -6, -7, -8, -9, -10, -11, -12}},
                     {"speed", "speed", {1, 2, 3, 4, 6, 7, 8, 10, 11, 13}}};
    for (const auto& [id, stat, changesByLevel] : statTable) {
        int level = 1;
        for (const int change : changesByLevel) {
            stats.push_back({.id = id, .stat = stat, .level = level, .change = change});
            ++level;
        }
    }
    for (const char* id : {"hp", "speed"}) {
        int level = 1;
        // Both kinds get the same rates, from 100 at level 1 down to 70 at level 4. The 0 at level
        // 5 has the same effect as a missing row.
        for (const double rate : {100, 90, 80, 70, 0}) {
            successRates.push_back({.id = id, .level = level, .rate = rate});
            ++level;
        }
    }
    // Each row has a type, a level, and the dust and gems that it costs.
    craftCosts = {{"hp", 1, 500, 20},     {"hp", 2, 1200, 42},     {"hp", 3, 2800, 88},
                  {"hp", 4, 8000, 200},   {"speed", 1, 750, 20},   {"speed", 2, 1800, 42},
                  {"speed", 3, 4200, 88}, {"speed", 4, 12000, 200}};
    // These are the levels from which an upgrade starts, so the last row leads from 4 to 5.
    for (int level = 1; level <= 4; ++level)
        upgradeCosts.push_back({.fromLevel = level, .itemType = "currency", .itemId = "gem", .amount = 20});
}

double GearConfig::GetSuccessRate(const std::string& type, int level) const {
    const auto found = std::ranges::find_if(
        successRates, [&](const SuccessRate& one) { return one.id == type && one.level == level; });
    // A negative rate in the configuration counts as 0.
    return found == successRates.end() ? 0 : std::max(found->rate, 0.0);
}

GearConfig::CraftCost GearConfig::GetCraftCost(const std::string& type, int level) const {
    const auto found = std::ranges::find_if(
        craftCosts, [&](const CraftCost& one) { return one.type == type && one.level == level; });
    // An unlisted gear keeps the requested type and level, and its dust and gem stay at their
    // default of 0.
    return found == craftCosts.end() ? CraftCost{.type = type, .level = level} : *found;
}

const GearConfig::UpgradeCost* GearConfig::FindUpgradeCost(int fromLevel) const {
    const auto found = std::ranges::find(upgradeCosts, fromLevel, &UpgradeCost::fromLevel);
    // The pointer leads into upgradeCosts and is valid only as long as that list is unchanged.
    return found == upgradeCosts.end() ? nullptr : &*found;
}

int GearConfig::GetHighestCraftLevel() const {
    constexpr int highestPlausible = 100; // higher levels are mistakes in the configuration
    int highest = 0;
    for (const CraftCost& one : craftCosts) highest = std::max(highest, one.level);
    // The built-in rows give 4, an empty list gives 0, and a row with level 5000 gives 100.
    return std::min(highest, highestPlausible);
}

int GearConfig::GetHighestUpgradeLevel() const {
    int highest = 0;
    for (const UpgradeCost& one : upgradeCosts) highest = std::max(highest, one.fromLevel);
    // This is the highest starting level, not the level that the upgrade reaches.
    return highest;
}
