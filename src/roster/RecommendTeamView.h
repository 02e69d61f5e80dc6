#pragma once

#include "engine/core/Component.h"
#include "models/creatures/TeamData.h"

#include <memory>

class MyTeamEntry;

/// A team that the game offers to a new player.
class RecommendTeamView : public Component {
public:
    void Setup(const TeamData& team);
    const TeamData& GetTeam() const { return *teamData; }
    void SetSelected(bool value);

    /// The player wants to look at it.
    Event<const TeamData&> onClick;

private:
    friend Reflection;

    Ref<MyTeamEntry> teamEntry;
    std::shared_ptr<const TeamData> teamData;
};
