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

/// What a team's editor is shown with.
struct TeamDetailData {
    /// One of the store's. When it has none of that id, a new team is begun.
    std::string teamId = {};
    /// In place of the store's.
    std::optional<TeamData> teamData = {};
    Callback<const TeamData&> onSaved = {};
};

/// Shows a team of three and lets the player rearrange it: two members who are tapped one after the other
/// change places. It works on a copy. What becomes of that is for others to say: free teams are only looked
/// at, the coliseum has rules of its own, and TeamDetailView saves the player's.
class BaseTeamDetailView : public Component {
public:
    using ViewData = TeamDetailData;

    virtual void Show(const ViewData& data);
    const TeamData& GetTeam() const { return teamData; }
    /// Whether there is something to be saved.
    bool IsChanged() const { return isChanged; }
    /// The player has changed something or is about to, so what he sees is his.
    bool IsEditing() const { return isChanged || currentSlot; }

    /// For the layout's "Save". The base only tells the caller.
    virtual void OnClickSave();

    /// Takes over the chosen cards and closes their panel; false when it wasn't open.
    bool EndEditCards();

protected:
    void OnCreated() override;

    virtual void FillData();
    virtual void SetupMemberSlot(TeamMemberSlot& slot, const TeamMemberData& member);
    virtual void OnSlotClickAdd(TeamMemberSlot* slot);
    void OnSlotSelect(TeamMemberSlot* slot);
    void Select(TeamMemberSlot* slot);
    /// The player has moved, added or removed somebody.
    void UpdateData();
    void SetChanged(bool value);

    ViewData viewData;
    TeamData teamData;

    Ref<Label> teamNameText;
    /// Three of them, the first in front.
    std::vector<Ref<TeamMemberSlot>> slots;

private:
    friend Reflection;

    void OnSlotRemoved(TeamMemberSlot* slot);
    void OnSlotEditCards(TeamMemberSlot* slot);
    void UpdateDataFighters();

    Ref<Button> buttonSave;
    /// The cards of a member lie over all; without this panel nobody can choose them.
    Ref<HomeVexoDetailView> vexoDetailView;
    Ref<SceneObject> cardEditor;

    Ref<TeamMemberSlot> currentSlot;
    bool isChanged = false;
};
