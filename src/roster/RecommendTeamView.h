#pragma once

#include "models/creatures/TeamData.h"
#include "engine/core/Component.h"

class MyTeamEntry;

/// A team that the game offers to a new player.
class RecommendTeamView : public Component {
public:
    void Setup(const TeamData& team);
    const TeamData& GetTeam() const { return *teamData; }
    void SetSelected(bool value);

    Event<const TeamData&> onClick;  ///< To look at it.
    Event<const TeamData&> onSelect; ///< To take it.

private:
    friend Reflection;

    void OnClick() { onClick(*teamData); }
    void OnSelect() { onSelect(*teamData); }

    Ref<MyTeamEntry> teamEntry;
    std::shared_ptr<const TeamData> teamData;
};
