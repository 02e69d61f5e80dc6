#pragma once

#include "roster/BaseTeamDetailView.h"
#include "ui/framework/ServerChange.h"

class TeamArtifactView;
class Toggle;

/// The editor of the player's own teams. What he changed and left without saving is saved by itself, when the
/// team could fight; a new team waits for him.
class TeamDetailView : public BaseTeamDetailView {
public:
    void Show(const ViewData& data) override;
    void OnClickSave() override;
    /// After an answer that got lost or doesn't name the team: what the server has by now is saved, and
    /// saving it again would make another team. What it doesn't have isn't saved, whatever the player sees.
    void ResolvePendingSave();
    /// Nothing of it is saved any more.
    void DiscardTeam();

    // For the layout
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
    /// The player has pressed "Save", and doesn't know yet what became of it.
    ActionPtr pendingSave;
};
