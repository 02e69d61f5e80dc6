#pragma once

#include "engine/data/Date.h"
#include "models/PagedResponse.h"

#include <optional>
#include <string>
#include <vector>

/// A gear that the player owns. It changes the stats of the creature that wears it in a team.
struct GearRecord {
    // The types of gears, named after the stats that they change
    static constexpr const char* hp = "hp";
    static constexpr const char* speed = "speed";
    static constexpr const char* skill = "skill";
    static constexpr const char* morale = "morale";

    std::string id;
    std::string type;
    int level = 0;
    int bonus = 0; ///< raises the success rate of upgrades by this many times GearConfig::bonus

    /// The name of its sprite, such as "hp_3".
    std::string GetSpriteName() const;
    // In the player's language.
    std::string GetName() const;
    /// The name and the level, such as "Warm Scarf, level 3".
    std::string GetTitle() const;
    std::string GetDescription() const;

    /// The gear that a successful upgrade yields.
    GearRecord GetNextLevel() const { return {.id = id, .type = type, .level = level + 1}; }

    static bool CompareByTypeAndLevel(const GearRecord& a, const GearRecord& b);
};

class GearsData : public PagedResponse {
public:
    std::string_view GetName() const override { return "GearsData"; }

    std::vector<GearRecord> items;
    Date updatedAt;

    bool IsOutdated() const;
};

/// The result of crafting or upgrading a gear.
struct GearReply {
    std::optional<GearRecord> userGear;
    bool success = false;
};
