#pragma once

#include "engine/core/Component.h"
#include "models/creatures/TeamData.h"
#include "ui/framework/ServerChange.h"

class ArtifactView;
struct ArtifactItem;

/// The artifact that a team takes into battle, and the way to another one. The home shows that of the default
/// team and saves each choice; a team's editor hands over its team and saves it as a whole.
class TeamArtifactView : public Component {
public:
    bool autoCurrentTeam = false; ///< It follows the default team by itself.
    bool autoSave = false;        ///< A choice is saved at once.

    /// Hidden without a team, and as long as there is nothing to choose.
    void Setup(const TeamData* team);
    /// With the present choice.
    const TeamData& GetTeamData() const { return teamData; }

    /// The player chose another artifact, or none.
    Event<TeamArtifactView*> onChanged;

    /// For the layout's button: lets the player choose.
    void OnClick();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void ShowDefaultTeam();
    /// Teams or artifacts have changed.
    void Refresh();
    void OnArtifactSelected(const ArtifactItem* item);
    void Save();

    /// The artifact, when the player has it.
    Ref<SceneObject> root;
    /// Says that there is one to be chosen.
    Ref<SceneObject> emphasize;
    Ref<ArtifactView> view;

    TeamData teamData;
    ServerChange change;
};
