#pragma once

#include "engine/core/Component.h"
#include "models/creatures/TeamData.h"
#include "ui/framework/ServerChange.h"

class ArtifactView;
struct ArtifactItem;

/// The artifact that a team takes into battle, with a button to change it. On the home screen, it shows the
/// default team's artifact and saves every change. In a team's editor, the whole team is saved later.
class TeamArtifactView : public Component {
public:
    bool autoCurrentTeam = false; ///< whether to show the default team
    bool autoSave = false;        ///< whether to save every change

    /// Shows the team's artifact. Hides the element if there's no team or the player has no artifacts.
    void Setup(const TeamData* team);
    /// The team, including the player's changes.
    const TeamData& GetTeamData() const { return teamData; }

    /// The player has chosen another artifact, or none.
    Event<TeamArtifactView*> onChanged;

    /// Lets the player choose an artifact. Called by the layout.
    void OnClick();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void ShowDefaultTeam();
    /// Called when teams or artifacts have changed.
    void Refresh();
    void OnArtifactSelected(const ArtifactItem* item);
    void Save();

    /// Shows the artifact. Inactive if the team has none.
    Ref<SceneObject> root;
    /// Invites the player to choose an artifact. Active if the team has none.
    Ref<SceneObject> emphasize;
    Ref<ArtifactView> view;

    TeamData teamData;
    ServerChange change;
};
