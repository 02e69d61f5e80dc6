#pragma once

#include "roster/BaseTeamDetailView.h"
#include "ui/framework/ServerChange.h"

class TeamArtifactView;
class Toggle;

/// The editor of the player's own teams. What the player changed and left without saving is saved by itself, when
/// the team could fight.
class TeamDetailView : public BaseTeamDetailView {
public:
    void Show(const ViewData& data) override;
    void OnClickSave() override;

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
    void AutoSave();
    void OnAutoSaveResult(const ActionPtr& action, const TeamData& saved);

    Ref<Toggle> toggleGear;
    Ref<TeamArtifactView> artifactView;
    ServerChange change;
};
