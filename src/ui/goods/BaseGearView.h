#pragma once

#include "engine/core/Component.h"
#include "models/economy/GearsData.h"

#include <map>
#include <optional>

class Image;
class Label;
class TeamData;

/// A gear as a small badge: its icon and level, with a tooltip that says what it does.
class BaseGearView : public Component {
public:
    /// If there is no gear, the icon and the level stay as they are.
    virtual void Setup(const std::optional<GearRecord>& gear);
    const std::optional<GearRecord>& GetData() const { return data; }

    /// Says what the gear does. Empty if there is no gear.
    std::string GetTooltipText() const;

    /// Distributes the player's gears to the members of a team: each gets the best one of its `gearType` that
    /// is left, starting with the highest `gearPriority`. The keys are indices of the team's fighters.
    /// Members without a gear are left out.
    static std::map<std::size_t, GearRecord> AssignGearToTeam(const TeamData& team);

private:
    friend Reflection;

    Ref<Image> icon;
    Ref<Label> levelText;
    std::optional<GearRecord> data;
};
