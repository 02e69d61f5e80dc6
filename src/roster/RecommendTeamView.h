#pragma once

#include "engine/core/Component.h"
#include "models/creatures/TeamData.h"

#include <memory>

class MyTeamEntry;

/// A free team offered to a new player.
class RecommendTeamView : public Component {
public:
    void Setup(const TeamData& team);
    const TeamData& GetTeam() const { return *teamData; }
    void SetSelected(bool value);

    /// The player has tapped the team.
    Event<const TeamData&> onClick;

private:
    friend Reflection;

    Ref<MyTeamEntry> teamEntry;
    std::shared_ptr<const TeamData> teamData;
};
