#pragma once

#include "roster/BaseTeamDetailView.h"
#include "ui/framework/ServerChange.h"

class TeamArtifactView;
class Toggle;

/// The editor for the player's teams. If the player leaves a changed team without saving, it is saved
/// automatically, provided that it's complete. A new team stays in the editor instead.
class TeamDetailView : public BaseTeamDetailView {
public:
    void Show(const ViewData& data) override;
    void OnClickSave() override;
    /// Called when teams have been loaded. If the response to a save was lost or had no ID, looks for the
    /// team in the store. If the team is there, treats it as saved, since saving it again would create a
    /// second team. Otherwise tells the player that the team isn't saved.
    void ResolvePendingSave();
    /// Clears the editor without saving.
    void DiscardTeam();

    // Called by the layout
    void OnClickEditName();
    void OnToggleGearChanged(bool isOn);

protected:
    void OnCreated() override;
    void OnDisabled() override;

    void FillData() override;
    void OnSlotClickAdd(TeamMemberSlot* slot) override;

private:
    friend Reflection;

    void Add(int position, const std::string& vexoId);
    void OnSaveResult(const ActionPtr& action);
    void OnSaved(const std::string& id);
    void AutoSave();
    void Save(const ActionPtr& action, Callback<const ActionPtr&> onSaved);

    Ref<Toggle> toggleGear;
    Ref<TeamArtifactView> artifactView;
    ServerChange change;
    /// The request of the "Save" button, until its outcome is known.
    ActionPtr pendingSave;
};
