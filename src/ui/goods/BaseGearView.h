#pragma once

#include "engine/core/Component.h"
#include "models/economy/GearsData.h"

#include <map>
#include <optional>

class Image;
class Label;
class TeamData;

/// A gear as a small badge: its icon and level, and what it does in a tip.
class BaseGearView : public Component {
public:
    /// None leaves the picture as it is.
    virtual void Setup(const std::optional<GearRecord>& gear);
    const std::optional<GearRecord>& GetData() const { return data; }

    /// What the gear does, for its tip; empty without one.
    std::string GetTooltipText() const;

    /// Which of the player's gears each member wears, by its place among the team's fighters: the best of the
    /// type that it asks for, the most urgent member first. Members without one are left out.
    static std::map<std::size_t, GearRecord> AssignGearToTeam(const TeamData& team);

private:
    friend Reflection;

    Ref<Image> icon;
    Ref<Label> levelText;
    std::optional<GearRecord> data;
};
