#pragma once

#include "engine/data/Date.h"
#include "models/PagedResponse.h"

#include <optional>
#include <string>
#include <vector>

/// A gear that the player owns. A creature of a team wears it and fights with other statistics.
struct GearRecord {
    // What a gear changes.
    static constexpr const char* hp = "hp";
    static constexpr const char* speed = "speed";
    static constexpr const char* skill = "skill";
    static constexpr const char* morale = "morale";

    std::string id;
    std::string type;
    int level = 0;
    int bonus = 0; ///< Steps by which it makes upgrades likelier.

    /// "hp_3"
    std::string GetSpriteName() const;
    // In the player's language.
    std::string GetName() const;
    /// "Warm Scarf, level 3"
    std::string GetTitle() const;
    std::string GetDescription() const;

    /// What it becomes when an upgrade succeeds.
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

/// What became of a craft or an upgrade.
struct GearReply {
    std::optional<GearRecord> userGear;
    bool success = false;
};
