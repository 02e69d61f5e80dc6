#pragma once

#include "engine/core/Component.h"
#include "models/creatures/TeamData.h"

#include <optional>
#include <string>
#include <vector>

class Button;
class HomeVexoDetailView;
class Label;
class TeamMemberSlot;

/// The arguments of a team editor.
struct TeamDetailData {
    /// The ID of a team in the store. If there's no such team, the editor starts a new one.
    std::string teamId = {};
    /// Shown instead of the team in the store.
    std::optional<TeamData> teamData = {};
    Callback<const TeamData&> onSaved = {};
};

/// Shows a team of three, and lets the player rearrange it: tapping two members swaps them. The player edits
/// a copy of the team. Subclasses and callers decide what happens to the copy: TeamDetailView saves the
/// player's teams, the coliseum has its own rules, and free teams can only be viewed.
class BaseTeamDetailView : public Component {
public:
    using ViewData = TeamDetailData;

    virtual void Show(const ViewData& data);
    const TeamData& GetTeam() const { return teamData; }
    /// Whether there are unsaved changes.
    bool IsChanged() const { return isChanged; }
    /// Whether the player is editing the team, so that it mustn't be replaced.
    bool IsEditing() const { return isChanged || currentSlot; }

    /// Called by the layout's "Save" button. By default, it only calls `onSaved`.
    virtual void OnClickSave();

    /// Applies the chosen cards and closes their panel. Returns false if the panel wasn't open.
    bool EndEditCards();

protected:
    void OnCreated() override;

    virtual void FillData();
    virtual void SetupMemberSlot(TeamMemberSlot& slot, const TeamMemberData& member);
    virtual void OnSlotClickAdd(TeamMemberSlot* slot);
    void OnSlotSelect(TeamMemberSlot* slot);
    void Select(TeamMemberSlot* slot);
    /// Called after the player has moved, added or removed a member.
    void UpdateData();
    void SetChanged(bool value);

    ViewData viewData;
    TeamData teamData;

    Ref<Label> teamNameText;
    /// Always three; the first one fights in front.
    std::vector<Ref<TeamMemberSlot>> slots;

private:
    friend Reflection;

    void OnSlotRemoved(TeamMemberSlot* slot);
    void OnSlotEditCards(TeamMemberSlot* slot);
    void UpdateDataFighters();

    Ref<Button> buttonSave;
    /// The panel for choosing a member's cards. Layouts without it don't offer this.
    Ref<HomeVexoDetailView> vexoDetailView;
    Ref<SceneObject> cardEditor;

    Ref<TeamMemberSlot> currentSlot;
    bool isChanged = false;
};
